/*
 * Lets the user select devices, asks for confirmation and unbinds all of them with one request.
 * `confirm` insists on a selection, `ask` shows the warning, and `unbind` sends the order and
 * leaves the screen if it succeeds.
 */
import { Directive, inject } from '@angular/core';
import { FilteredDevicesPage } from '@app/components/devices/device-list/filtered-devices-page';
import { DeviceView } from '@app/components/devices/device-view';
import { Selection } from '@app/components/lists/selection';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';

const warning = '解除绑定后，设备将不再被监测，监测的历史数据在设备管理中查看，确定解绑吗？';

/** Base class of screens that unbind the sensors of several devices at once. The selection is kept while the user searches. */
@Directive()
export abstract class DeviceUnbindingPage extends FilteredDevicesPage {
  readonly selection = new Selection<DeviceView>();
  readonly action: string = '解绑';
  readonly saving = new OneAtATime();
  protected readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  cancel(): void {
    this.basePageService.back();
  }

  confirm(): void {
    if (this.selection.size) this.ask();
    else void this.basePageService.toast({ message: '请选择设备' });
  }

  protected ask(): void {
    void this.basePageService.alertCancel({ header: '解绑', message: warning }, () => void this.unbind());
  }

  protected unbind(): Promise<void> {
    return this.saving.run(async () => {
      const back = this.basePageService.wayBack();
      const { ids } = this.selection;
      // Queries with the fixed conditions only, without filter and search text. Otherwise selected
      // devices that the current search hides would be missing from the result and look deleted.
      const arrived = () => this.selection.deselectDeleted((page) => this.fetchOwn({ ...this.devices.listed, ...page }), ids);
      const shownBy = [this.kind.devices.shownBy.list];
      const order = { done: '解绑成功', refused: '解绑失败', shownBy, isRepeatable: true, arrived };
      // Only a successful order leaves the screen. After a failure the user stays, and both the
      // selection and the list are brought up to date.
      if (await this.orders.send(this.devices.unbind(ids), order)) return back();
      // Another user may have unbound some of the devices.
      void arrived();
      void this.pages.refresh();
    });
  }
}
