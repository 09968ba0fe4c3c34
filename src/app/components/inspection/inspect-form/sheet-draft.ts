import { inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhotoImage } from '@app/services/photo/photo.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceCheckRecord } from '@app/services/task';

interface Answers {
  devices: DeviceCheckRecord[];
  images: PhotoImage[];
}

/**
 * What was written on a sheet that its user did not leave himself: the phone ended the app, or the session was over. It
 * belongs to the user and the project in which the sheet was opened, whatever is opened over it.
 */
export class SheetDraft {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly session = this.state.session;
  private readonly key: string;

  constructor(taskId: number, checkPointId: number) {
    const { user, projectId } = this.state;
    this.key = `openSheet/${user.id}/${projectId}/${taskId}/${checkPointId}`;
  }

  /** The user has not signed out since the sheet was opened, nor was he. */
  get isOurs(): boolean {
    return this.session === this.state.session;
  }

  find(): Promise<Answers | undefined> {
    return this.store.get<Answers>(this.key).catch(() => undefined);
  }

  keep(answers: Answers): void {
    this.store.set(this.key, answers).catch((error: unknown) => console.warn('The open sheet is not kept', error));
  }

  remove(): void {
    this.store.remove(this.key).catch(() => undefined);
  }
}
