/*
 * Shows the devices linked to an alarm form and lets the user change them. The form owns the list;
 * this component only derives rows from it. Every change, whether from the modal, the clear action
 * or the removal of one row, assigns a new array to `form.links`, and the `views` getter relies on
 * that to notice it.
 */
import { Component, Input, NgModule, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, trashOutline } from 'ionicons/icons';
import { ListsModule } from '@app/components/lists/lists.module';
import { LinkedDevice } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { AlarmModule } from '../alarm/alarm.module';
import { LinkedView, linkedFormView } from '../alarm/alarm-view';
import { AcoustoLinkagePage, AcoustoLinkagePageModule } from '../acousto-linkage/acousto-linkage.page';
import { AlarmForm } from './alarm-form';

// Runs once when this code is loaded, so that the icons are registered before a template asks for
// them.
addIcons({ informationCircleOutline, trashOutline });

/** Form section with the devices that trigger an alarm. */
@Component({
  selector: 'app-linked-devices',
  templateUrl: 'linked-devices.component.html',
  styleUrl: 'linked-devices.component.scss',
  standalone: false,
})
export class LinkedDevicesComponent {
  @Input({ required: true }) form!: AlarmForm;
  private shown?: LinkedDevice[];
  private shownViews: LinkedView[] = [];
  private readonly overlays = inject(OverlayService);
  private readonly basePageService = inject(BasePageService);

  /** Creates new rows only when the list of links changes. */
  get views(): LinkedView[] {
    // Compares the array itself, not its contents: pushing into `form.links` would leave the old
    // rows on screen. Without this check, each read by the template would create new row objects.
    if (this.shown !== this.form.links) {
      this.shown = this.form.links;
      this.shownViews = this.shown.map(linkedFormView);
    }
    return this.shownViews;
  }

  tipsAlert(): void {
    void this.basePageService.alert({ message: '当被关联的设备发生异常后，关联的声光报警器将会产生告警。' });
  }

  async linkageJump(): Promise<void> {
    // The modal hands its result back through `changed`, not as a return value.
    const inputs = { linkageItems: this.form.links, changed: (links: LinkedDevice[]) => (this.form.links = links) };
    await this.overlays.modal<void, AcoustoLinkagePage>(AcoustoLinkagePage, inputs);
  }

  clearAll(): void {
    this.form.links = [];
  }

  cleanSingle({ row }: LinkedView): void {
    // Compares by identity, which works because a row keeps the very device object it was made
    // from.
    this.form.links = this.form.links.filter((device) => device !== row);
  }
}

@NgModule({
  declarations: [LinkedDevicesComponent],
  imports: [AcoustoLinkagePageModule, AlarmModule, ListsModule],
  exports: [AlarmModule, LinkedDevicesComponent],
})
export class LinkedDevicesModule {}
