import { Component, inject } from '@angular/core';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Selection } from '@app/components/lists/selection';
import { fireEye } from '@app/kinds/fire-eye';
import { BasePageService } from '@app/services/base-page.service';
import { FireEyeDevice, FireEyeService } from '@app/services/fire-eye.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Paging } from '@app/services/request/readers';
import { buildParams } from '@app/services/utilities';

/** List to unbind several cameras at once. Searches do not clear the selection. */
@Component({
  selector: 'app-fireeye-device-relieve',
  templateUrl: 'fireeye-device-relieve.page.html',
  standalone: false,
})
export class FireeyeDeviceRelievePage extends PagedListPage<FireEyeDevice, { videoName?: string }> {
  override readonly pageSize = 5;
  protected override readonly searchesAsTyped = true;
  readonly searches = [{ ...fireEye.searches[0], name: '摄像机名称搜索' }];
  readonly selection = new Selection<FireEyeDevice>();
  readonly saving = new OneAtATime();
  private readonly fireEyeService = inject(FireEyeService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  confirm(): void {
    if (!this.selection.size) return void this.basePageService.toast({ message: '请先选择所需解绑项！' });
    void this.basePageService.alertCancel({ header: '提 示', message: '确定解绑吗？' }, () => void this.unbind());
  }

  protected fetch(query: { videoName?: string } & Paging) {
    return this.fireEyeService.getfireDeviceTableData(query);
  }

  protected override criteria() {
    return buildParams({ videoName: this.query });
  }

  private unbind(): Promise<void> {
    return this.saving.run(async () => {
      const back = this.basePageService.wayBack();
      const { ids } = this.selection;
      const arrived = () => this.selection.deselectDeleted((page) => this.fetchOwn(page), ids);
      const order = { done: '操作成功', isRepeatable: true, arrived };
      if (await this.orders.send(this.fireEyeService.unbindingFireeyeDeviceData(ids), order)) return back();
      void arrived();
      void this.pages.refresh();
    });
  }
}
