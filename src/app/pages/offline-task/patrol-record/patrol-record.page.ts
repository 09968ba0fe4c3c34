import { Component, inject } from '@angular/core';
import { CheckRecordPage } from '@app/components/inspection/check-record/check-record-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { DownloadStore } from '@app/services/offline/download-store';

@Component({
  selector: 'app-patrol-record',
  templateUrl: '../../../components/inspection/check-record/check-record-page.html',
  styleUrls: [
    '../../../components/inspection/check-sheet/point-page.scss',
    '../../../components/inspection/check-record/check-record-page.scss',
  ],
  standalone: false,
})
export class OfflinePatrolRecordPage extends CheckRecordPage {
  override readonly backTo = ['/offline-device', this.taskId];
  override readonly codeLabel = '巡查点ID：';
  protected override readonly constructorName = 'OfflinePatrolRecordPage';
  private readonly tasks = inject(DownloadStore).current();

  get executors(): string {
    return this.checkPoint?.createUserName ?? '';
  }

  async loadData(event?: GestureEvent): Promise<void> {
    const { taskId, checkPointId } = this;
    try {
      const stored = await this.tasks.package(taskId);
      const point = stored && (await this.tasks.point(taskId, checkPointId));
      if (point) this.show(point, stored.task, point.checkRecords, point.imgLists);
      else this.none = [];
    } finally {
      event?.target.complete();
    }
  }
}
