/*
 * Stores the answers of an open sheet under a key built from the signed-in user, the project, the
 * task and the check point. All three operations build the key afresh, so they reach the same
 * entry only while user and project stay the same.
 */
import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhotoImage } from '@app/services/photo/photo.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceCheckRecord } from '@app/services/task';

interface Sheet {
  taskId: number;
  checkPointId: number;
}

interface Answers {
  devices: DeviceCheckRecord[];
  images: PhotoImage[];
}

/** Sheets that were open when the phone put the app away. They outlive an app that the phone ends there, and only that. */
@Injectable({ providedIn: 'root' })
export class SheetDrafts {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);

  /**
   * A failed read gives undefined instead of a rejection.
   */
  find(sheet: Sheet): Promise<Answers | undefined> {
    return this.store.get<Answers>(this.key(sheet)).catch(() => undefined);
  }

  /**
   * Returns before the write has finished; a failure is only logged.
   */
  keep(sheet: Sheet, answers: Answers): void {
    this.store.set(this.key(sheet), answers).catch((error: unknown) => console.warn('The open sheet is not kept', error));
  }

  remove(sheet: Sheet): void {
    this.store.remove(this.key(sheet)).catch(() => undefined);
  }

  private key({ taskId, checkPointId }: Sheet): string {
    // User 7, project 3, task 12 and check point 5 give `openSheet/7/3/12/5`.
    return `openSheet/${this.state.user.id}/${this.state.projectId}/${taskId}/${checkPointId}`;
  }
}
