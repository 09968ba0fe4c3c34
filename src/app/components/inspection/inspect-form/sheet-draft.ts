import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhotoImage } from '@app/services/photo/photo.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceCheckRecord } from '@app/services/task';

interface Answers {
  taskId: number;
  checkPointId: number;
  devices: DeviceCheckRecord[];
  images: PhotoImage[];
}

/** The sheet that was open when the phone put the app away. It outlives an app that the phone ends there, and only that. */
@Injectable({ providedIn: 'root' })
export class SheetDraft {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);

  async find(taskId: number, checkPointId: number): Promise<Answers | undefined> {
    const answers = await this.store.get<Answers>(this.key).catch(() => undefined);
    return answers?.taskId === taskId && answers.checkPointId === checkPointId ? answers : undefined;
  }

  keep(answers: Answers): void {
    this.store.set(this.key, answers).catch((error: unknown) => console.warn('The open sheet is not kept', error));
  }

  remove(): void {
    this.store.remove(this.key).catch(() => undefined);
  }

  private get key(): string {
    return `openSheet/${this.state.user.id}/${this.state.projectId}`;
  }
}
