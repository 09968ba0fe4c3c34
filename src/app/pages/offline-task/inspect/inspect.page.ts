import { Component, inject } from '@angular/core';
import { InspectFormPage } from '@app/components/inspection/inspect-form/inspect-form-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { DownloadStore } from '@app/services/offline/download-store';
import { OfflineCheckPoint } from '@app/services/task';

@Component({
  selector: 'app-inspect',
  templateUrl: '../../../components/inspection/inspect-form/inspect-form-page.html',
  styleUrl: '../../../components/inspection/check-sheet/point-page.scss',
  standalone: false,
})
export class OfflineInspectPage extends InspectFormPage<OfflineCheckPoint> {
  override readonly isOffline = true;
  isLoading = true;
  override readonly backTo = ['/offline-device', this.taskId];
  private readonly tasks = inject(DownloadStore).current();

  get executors(): string {
    return this.checkPoint?.createUserName ?? '';
  }

  async loadData(event?: GestureEvent): Promise<void> {
    const { taskId, checkPointId } = this;
    try {
      const stored = await this.tasks.package(taskId);
      const point = stored && (await this.tasks.point(taskId, checkPointId));
      const { checkRecords = [], imgLists: imageUrls = [] } = point ?? {};
      delete point?.imgLists;
      // A copy, because the form resets the results of its devices.
      const rejected = point?.taskCheckPointStatus ? { checkRecords: structuredClone(checkRecords), imageUrls } : undefined;
      await this.show(point, stored?.task, checkRecords, rejected);
    } finally {
      this.isLoading = false;
      event?.target.complete();
    }
  }

  protected incomplete(): string {
    return '请完善描述';
  }

  protected async save(): Promise<string | undefined> {
    await this.showIndicator(0);
    // Undefined if photos are disabled.
    const imgLists = this.commonService.noPermission ? undefined : this.images.map(({ src }) => src);
    const record = { ...this.checkPoint!, imgLists };
    this.sheet.setTaskCheckPointStatus(record, this.commonService.formatDate(new Date(), 'YYYY-MM-DD HH:mm:ss'));
    try {
      const isKept = await this.tasks.save(this.taskId, record, (changes) => this.work.end(changes));
      // The work order was uploaded and removed from the phone while the form was open.
      if (!isKept) return await this.handIn();
      await this.work.end();
    } catch {
      this.notSaved();
      return undefined;
    }
    await this.forgetRefused();
    this.refreshService.addPage('OfflineDeviceListPage');
    this.refreshService.addPage('OfflineTaskListPage');
    return '保存成功';
  }
}
