/*
 * Lets the user tick acousto-optic alarms and unbind them together. `confirm` asks for consent,
 * then the request goes out with the selected IDs; success leaves the screen, and failure reloads
 * the list. Selection, list and template are shared through the base class.
 */
import { Component, NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { AlarmModule } from '../alarm/alarm.module';
import { TickedAlarmsPage } from '../alarm/ticked-alarms-page';

const warning = '解除绑定后，声光设备将不再被检测，检测的历史数据在设备管理中查看，确定解绑吗？';

@Component({
  selector: 'app-acousto-unbind',
  templateUrl: '../alarm/ticked-alarms-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  standalone: false,
})
export class AcoustoUnbindPage extends TickedAlarmsPage {
  override readonly pageSize = 15;
  readonly title = '解绑声光设备';
  override readonly color = 'danger';

  confirm(): void {
    // An empty selection ends here with a hint, so no request without IDs is sent.
    if (!this.selection.size) return void this.basePageService.toast({ message: '请先选择所需操作项！' });
    this.ask(warning, () => this.deleteDevice());
  }

  private async deleteDevice(): Promise<void> {
    // Obtained before the request is awaited, and used only if it succeeds.
    const back = this.basePageService.wayBack();
    const { ids } = this.selection;
    // Looks the sent IDs up in freshly fetched pages to find out whether the unbinding took
    // effect.
    const arrived = () => this.selection.deselectDeleted((page) => this.fetchOwn(page), ids);
    const order = { done: '删除成功！', refused: '删除失败', isRepeatable: true, arrived };
    // After a failure the reload also deselects alarms that no longer exist, so a second try
    // doesn't send them again.
    if (await this.orders.send(this.service.UnbundDeviceData({ ids }), order)) back();
    else void this.readAnew();
  }
}

@NgModule({ declarations: [AcoustoUnbindPage], imports: [AlarmModule, screenPage(AcoustoUnbindPage)] })
export class AcoustoUnbindPageModule {}
