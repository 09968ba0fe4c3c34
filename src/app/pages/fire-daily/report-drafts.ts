import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DailyForm } from './daily-report';

/** What a user wrote about a day and the backend does not have yet. */
export interface ReportDraft {
  /** The report as he found it. */
  before: DailyForm;
  form: DailyForm;
}

/** The reports that wait on the phone, one a day, each for its user and project. A phone without room does without them. */
@Injectable()
export class ReportDrafts {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly prefix = `dailyReport/${this.state.user.id}/${this.state.projectId}/`;

  async find(day: string): Promise<ReportDraft | undefined> {
    return this.store.get<ReportDraft>(this.prefix + day).catch(() => undefined);
  }

  /** The first day before this one whose report was never sent. */
  async findDayBefore(today: string): Promise<string | undefined> {
    const keys = await this.store.keys().catch(() => []);
    const days = keys.filter((key) => key.startsWith(this.prefix)).map((key) => key.slice(this.prefix.length));
    return days.sort().find((day) => day < today);
  }

  async keep(day: string, draft: ReportDraft): Promise<void> {
    await this.store.set(this.prefix + day, draft).catch(() => console.warn('The report could not be kept on the phone'));
  }

  async remove(day: string): Promise<void> {
    await this.store.remove(this.prefix + day).catch(() => undefined);
  }
}
