import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { OpenForms, draftPrefix } from './form-draft';
import { sheetName } from './check-record-delivery';
import { KeptValue } from './kept-value';

/** Finds and deletes drafts of inspection sheets that are no longer needed. */
@Injectable({ providedIn: 'root' })
export class SheetDrafts {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly openForms = inject(OpenForms);
  private readonly taskService = inject(TaskService);

  /** Deletes the drafts whose check point is inspected or whose work order is closed. */
  async removeDone(): Promise<void> {
    const prefix = draftPrefix(this.state.user.id);
    for (const key of (await this.store.find(prefix)).keys()) {
      const [projectId, name, taskId, checkPointId] = key.slice(prefix.length).split('/');
      if (name !== sheetName || this.openForms.get(key)?.length) continue;
      const isDone = await this.isDone({
        projectId: Number(projectId),
        taskId: Number(taskId),
        checkPointId: Number(checkPointId),
      });
      if (!isDone) continue;
      const sheet = new KeptValue(this.store, key);
      await sheet.read();
      await sheet.write();
    }
  }

  /** Whether the check point is inspected or the work order is closed; false if the request fails. */
  private async isDone(point: { projectId: number; taskId: number; checkPointId: number }): Promise<boolean> {
    const data = await firstValueFrom(this.taskService.loadInspectData(point)).catch(() => undefined);
    const { checkPoint, task } = data ?? {};
    return !!checkPoint?.taskCheckPointStatus || (!!task && task.taskStatus !== TaskStatus.Executing);
  }
}
