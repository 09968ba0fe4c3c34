/*
 * Offers the work orders that can still be downloaded, and downloads them singly or one after the
 * other. Each fetch first reads which orders are on the phone, then asks the backend and leaves
 * those out. Rows with a running download are linked to it again, so the progress survives a
 * reload or a new page. A row disappears once its download has been stored.
 */
import { Component, inject } from '@angular/core';
import { Observable, from, map, switchMap } from 'rxjs';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PageReply, isMissing } from '@app/services/request/readers';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskService } from '@app/services/task.service';
import { Download } from '@app/services/offline/offline-task.service';
import { DownloadPage, DownloadRow } from '@app/pages/offline-task/download-page';

@Component({
  selector: 'app-download-list',
  templateUrl: 'download-list.page.html',
  standalone: false,
})
export class DownloadListPage extends DownloadPage {
  /** Ids of the downloaded work orders. */
  ids: number[] = [];
  readonly all = new OneAtATime();
  private readonly taskService = inject(TaskService);
  private readonly state = inject(SignedInState);

  /** Downloads the listed work orders one after the other, also after an error, but not after logout. */
  downloadAll(): Promise<void> {
    return this.all.run(async () => {
      // The session at the start is compared before each row, so a logout or a new login stops the
      // remaining downloads.
      const { session } = this.state;
      // Loops over a copy, because finished rows are removed from the list meanwhile and the loop
      // would otherwise skip some.
      for (const row of [...this.list]) if (session === this.state.session) await this.downTask(row);
    });
  }

  protected fetch({ taskName }: { taskName?: string }): Observable<PageReply<DownloadRow>> {
    // The stored ids must be known before the reply is filtered, so the request starts only after
    // they are read. A missing reply is passed on unchanged.
    return from(this.getExistTaskId()).pipe(
      switchMap(() => this.taskService.getOfflineTaskList({ taskName, pageIndex: 1, pageSize: 0 })),
      map((reply) => (isMissing(reply) ? reply : { ...reply, rows: this.withDownloads(reply.rows) })),
    );
  }

  protected override criteria(): { taskName?: string } {
    return this.query ? { taskName: this.query } : {};
  }

  protected override async follow(row: DownloadRow, download: Download): Promise<void> {
    await super.follow(row, download);
    // A failed download ends here, and its row stays in the list for another attempt.
    if (!row.stored) return;
    // Also keeps the order out of a reload that has already read the stored ids but still waits
    // for the backend.
    this.ids.push(row.id);
    // Matches by id, because a reload may have replaced the row object in the meantime.
    this.pages.remove(({ id }) => id === row.id);
  }

  private async getExistTaskId(): Promise<void> {
    this.ids = (await this.tasks.list()).map(({ id }) => id);
  }

  /** Returns the work orders that are not downloaded yet, with the progress of active downloads. */
  private withDownloads(tasks: DownloadRow[]): DownloadRow[] {
    const rows = tasks.filter(({ id }) => !this.ids.includes(id));
    for (const download of this.offlineTaskService.downloadsOf(this.tasks)) {
      const row = rows.find(({ id }) => id === download.task.id);
      // Finished downloads need no link: stored ones are filtered out above, and failed ones
      // appear as ordinary rows. The call is not awaited because it lasts until the download ends.
      if (row && download.running) void this.follow(row, download);
    }
    return rows;
  }
}
