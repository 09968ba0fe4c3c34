/*
 * Lists alarms to choose one for editing, in pages of 15, on top of the shared alarm list.
 */
import { Component, NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { AlarmListPage } from '../alarm/alarm-list-page';
import { AlarmView } from '../alarm/alarm-view';
import { AlarmModule } from '../alarm/alarm.module';

@Component({
  selector: 'app-acousto-edit-list',
  templateUrl: 'acousto-edit-list.page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  standalone: false,
})
export class AcoustoEditListPage extends AlarmListPage {
  protected override readonly constructorName = 'AcoustoEditListPage';
  override readonly pageSize = 15;

  /**
   * Serializes the raw row behind the view, in the form of JSON that `AcoustoEdittPage` parses
   * into its `detail`. The view's other properties are left out.
   */
  itemOf({ row }: AlarmView): string {
    return JSON.stringify(row);
  }
}

@NgModule({ declarations: [AcoustoEditListPage], imports: [AlarmModule, screenPage(AcoustoEditListPage)] })
export class AcoustoEditListPageModule {}
