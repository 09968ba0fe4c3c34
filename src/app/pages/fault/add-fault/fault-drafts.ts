import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { FaultReport } from '@app/services/fault-repair';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceFault } from './device-fault';

/** A report that the backend does not have, or may not have. */
export interface FaultDraft {
  form: FaultReport;
  devices: DeviceFault[];
  /** It was sent, and no answer came. */
  isDoubtful: boolean;
}

/** Reports that could not be sent, one a check point, as their user left them. */
@Injectable()
export class FaultDrafts {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);

  /** That of the check point, or without one whichever there is. */
  async find(checkPointId: number | '' = ''): Promise<FaultDraft | undefined> {
    const keys = await this.store.keys();
    const key = keys.find((known) => (checkPointId ? known === this.key(checkPointId) : known.startsWith(this.key(''))));
    return key ? this.store.get<FaultDraft>(key) : undefined;
  }

  keep(draft: FaultDraft): Promise<void> {
    return this.store.set(this.key(draft.form.checkPointId), draft);
  }

  remove({ form }: Pick<FaultDraft, 'form'>): Promise<void> {
    return this.store.remove(this.key(form.checkPointId));
  }

  private key(checkPointId: number | ''): string {
    return `faultDraft/${this.state.user.id}/${this.state.projectId}/${checkPointId}`;
  }
}
