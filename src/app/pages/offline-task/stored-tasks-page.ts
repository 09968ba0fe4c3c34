import { Directive, inject } from '@angular/core';
import { from, map } from 'rxjs';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { DownloadStore } from '@app/services/offline/download-store';
import { Task } from '@app/services/task';

/** Base class of the lists of downloaded work orders. */
@Directive()
export abstract class StoredTasksPage<T extends Task = Task> extends PagedListPage<T> {
  override readonly pageSize = 0;
  protected readonly tasks = inject(DownloadStore).current();

  protected fetch() {
    return from(this.tasks.list()).pipe(map((rows) => ({ rows: rows as T[], total: rows.length })));
  }
}
