import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DownloadedTasks } from './downloaded-tasks';

/**
 * Stores the work orders that users have downloaded for offline work. Copies that the app makes automatically are in
 * `StorageService`.
 */
@Injectable({ providedIn: 'root' })
export class DownloadStore {
  private readonly values = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private turn: Promise<unknown> = Promise.resolve();

  /**
   * Returns the work orders of the current user. Call it once per screen, because another user may log in while the
   * screen is open.
   */
  current(): DownloadedTasks {
    const { projectId, user } = this.state;
    return new DownloadedTasks(this.values, projectId, `${projectId}/${user.id}`, (work) => this.inTurn(work));
  }

  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const result = this.turn.then(work);
    this.turn = result.catch(() => undefined);
    return result;
  }
}
