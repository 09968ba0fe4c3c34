/*
 * Draws one work order with an icon for its task type and the progress of its download. The parent
 * passes in both the row and the progress text, and the module below exports the component for the
 * download screens.
 */
import { Component, Input, NgModule } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { checkmarkCircle, cloudDownloadOutline } from 'ionicons/icons';
import { IconHiddenDirective } from '@app/components/ui/accessibility';
import { AppCatalogue } from '@app/services/app-catalogue';
import { DownloadRow } from '@app/pages/offline-task/download-page';

// Registers the icons once, when this code is first imported, so that they can be used by name.
addIcons({ checkmarkCircle, cloudDownloadOutline });

/** Row of a work order with its download progress. */
@Component({
  selector: 'app-download-row',
  templateUrl: 'download-row.component.html',
  styleUrl: 'download-row.component.scss',
  standalone: false,
})
export class DownloadRowComponent {
  @Input({ required: true }) task!: DownloadRow;
  @Input({ required: true }) percentDone!: string;

  get icon(): string | undefined {
    // Takes the first catalogue entry with the same task type, and gives undefined if there is
    // none. Entries may lack a query, hence the optional access.
    return AppCatalogue.find(({ query }) => query?.taskType === this.task.taskType)?.img;
  }
}

@NgModule({ declarations: [DownloadRowComponent], imports: [IconHiddenDirective, IonIcon], exports: [DownloadRowComponent] })
export class DownloadRowModule {}
