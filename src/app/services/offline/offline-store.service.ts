import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { takeOverFormerKeys } from './former-keys';
import { OfflineTasks } from './offline-tasks';
import { SignedInState } from '@app/services/session/signed-in-state';

/** Keeps work orders on the phone, so that they can be carried out without a network. */
@Injectable({ providedIn: 'root' })
export class OfflineStoreService {
  private readonly values = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private turn: Promise<unknown> = Promise.resolve();

  private readonly takenOver = new Set<string>();

  /** The work orders of whoever works here now. A screen takes them once: they stay his when another user signs in. */
  current(): OfflineTasks {
    const { projectId, user } = this.state;
    const owner = `${projectId}/${user.id}`;
    if (projectId && user.id && !this.takenOver.has(owner)) {
      this.takenOver.add(owner);
      void this.inTurn(() => takeOverFormerKeys(this.values, projectId, user.id!)).catch((error: unknown) => {
        this.takenOver.delete(owner);
        console.warn('Earlier downloads could not be taken over', error);
      });
    }
    return new OfflineTasks(this.values, owner, (work) => this.inTurn(work));
  }

  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const result = this.turn.then(work);
    this.turn = result.catch(() => undefined);
    return result;
  }
}
