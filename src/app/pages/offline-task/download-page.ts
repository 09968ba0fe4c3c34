import { HttpEvent, HttpEventType } from '@angular/common/http';
import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { DownloadStore } from '@app/services/offline/download-store';
import { Download, OfflineTaskService } from '@app/services/offline/offline-task.service';
import { Task } from '@app/services/task';

export type DownloadRow = Task & {
  downloading?: boolean;
  /** Whether the last download succeeded. */
  stored?: boolean;
};

/** Base class of the lists that show the progress of downloads. */
@Directive()
export abstract class DownloadPage extends PagedListPage<DownloadRow, { taskName?: string }> {
  override readonly pageSize = 0;
  /** Shared by all rows: the progress of the download that has reported last. */
  percentDone = '0%';
  protected readonly tasks = inject(DownloadStore).current();
  protected readonly offlineTaskService = inject(OfflineTaskService);
  private readonly destroyed = inject(DestroyRef);

  async downTask(row: DownloadRow): Promise<void> {
    const { downloading, stored, ...task } = row;
    if (downloading || stored) return;
    await this.follow(row, this.offlineTaskService.download(task, this.tasks));
  }

  /** Shows the progress of a download in its row. */
  protected async follow(row: DownloadRow, { events, stored }: Download): Promise<void> {
    row.downloading = true;
    events.pipe(takeUntilDestroyed(this.destroyed)).subscribe((event) => this.getEventMessage(event));
    row.stored = await stored;
    row.downloading = false;
  }

  /** Shows the progress in percent, or in megabytes if the total size is unknown. */
  private getEventMessage(event: HttpEvent<unknown>): void {
    if (event.type !== HttpEventType.DownloadProgress) return;
    const { loaded, total } = event;
    this.percentDone = total ? `${Math.round((100 * loaded) / total)}%` : `${(loaded / 1_000_000).toFixed(1)}M`;
  }
}
