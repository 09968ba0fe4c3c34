import { Component } from '@angular/core';
import { of } from 'rxjs';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { DownloadPage, DownloadRow } from '@app/pages/offline-task/download-page';

/** List of the downloads since the start of the app. */
@Component({
  selector: 'app-download-detail',
  templateUrl: 'download-detail.page.html',
  standalone: false,
})
export class DownloadDetailPage extends DownloadPage {
  /** Only ends the gesture: the list is always up to date. */
  override doRefresh(event?: GestureEvent): void {
    event?.target.complete();
  }

  protected fetch() {
    const latest = new Map(this.offlineTaskService.downloadsOf(this.tasks).map((download) => [download.task.id, download]));
    const rows = [...latest.values()]
      .filter(({ task }) => task.taskName.toLowerCase().includes(this.query))
      .map((download) => {
        const row: DownloadRow = { ...download.task };
        void this.follow(row, download);
        return row;
      });
    return of({ rows, total: rows.length });
  }
}
