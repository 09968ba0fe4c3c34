import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DownloadedTasks } from './downloaded-tasks';

/**
 * The work orders that users have downloaded, to carry them out without a network. What the app copies by itself is in the
 * `StorageService`.
 */
@Injectable({ providedIn: 'root' })
export class DownloadStore {
  private readonly values = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private turn: Promise<unknown> = Promise.resolve();

  /** The work orders of whoever works here now. A screen takes them once: they stay his when another user signs in. */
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
