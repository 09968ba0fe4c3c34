import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { OfflineTasks } from './offline-tasks';
import { SignedInState } from '@app/services/session/signed-in-state';

/** Keeps work orders on the phone, so that they can be carried out without a network. */
@Injectable({ providedIn: 'root' })
export class OfflineStoreService {
  private readonly values = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private turn: Promise<unknown> = Promise.resolve();

  /** The work orders of whoever works here now. A screen takes them once: they stay his when another user signs in. */
  current(): OfflineTasks {
    const { projectId, user } = this.state;
    return new OfflineTasks(this.values, `${projectId}/${user.id}`, (work) => this.inTurn(work));
  }

  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const result = this.turn.then(work);
    this.turn = result.catch(() => undefined);
    return result;
  }
}
