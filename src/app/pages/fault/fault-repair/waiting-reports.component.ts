import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular';
import { startWith } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { SubmittedReport } from '@app/services/kept/fault-report-delivery';
import { Outbox, WaitingItem } from '@app/services/kept/outbox';

/** Fault reports of the project that are not sent yet, shown above the work orders. */
@Component({
  selector: 'app-waiting-reports',
  templateUrl: 'waiting-reports.component.html',
  styleUrl: 'waiting-reports.component.scss',
  standalone: false,
})
export class WaitingReportsComponent {
  reports: WaitingItem<SubmittedReport>[] = [];
  private readonly outbox = inject(Outbox);
  private readonly basePageService = inject(BasePageService);
  /** Not read later, because a notification may open a screen of another project above this one. */
  private readonly projectId = inject(CommonService).projectId;
  private readonly navigation = inject(NavController);

  constructor() {
    inject(EventsService)
      .getActiveValue('offlineUploaded')
      .pipe(startWith(undefined), takeUntilDestroyed())
      .subscribe(() => void this.load());
  }

  namesOf({ value }: WaitingItem<SubmittedReport>): string {
    return value.devices.map(({ deviceName }) => deviceName).join('、');
  }

  /** Opens a rejected report for correction. For any other report, tries to send all waiting reports now. */
  open({ id, refusal }: WaitingItem<SubmittedReport>): void {
    if (refusal) void this.navigation.navigateForward('/add-fault', { queryParams: { refused: id } });
    else void this.outbox.sendAll().catch(() => undefined);
  }

  async delete({ id }: WaitingItem<SubmittedReport>): Promise<void> {
    if (await this.basePageService.confirm({ message: '确定删除吗?' })) await this.outbox.remove(id);
  }

  private async load(): Promise<void> {
    const reports = await this.outbox.list('faultReport');
    this.reports = reports.filter(({ value }) => value.projectId === this.projectId);
  }
}
