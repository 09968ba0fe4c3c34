import { Directive } from '@angular/core';
import { Selection } from '@app/components/lists/selection';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Page } from '@app/services/request/readers';
import { AlarmListPage } from './alarm-list-page';
import { AlarmView } from './alarm-view';

/** Base class of the screens that change several alarms at once. Searches do not clear the selection. */
@Directive()
export abstract class TickedAlarmsPage extends AlarmListPage {
  abstract readonly title: string;
  /** Colour of the button that confirms the action. */
  readonly color?: 'danger';
  readonly selection = new Selection<AlarmView>();
  readonly saving = new OneAtATime();

  abstract confirm(): void;

  toggleAll(): void {
    this.selection.toggleAll(this.list);
  }

  /** Updates the selected alarms, which may have started or stopped. */
  protected override taken({ rows }: Page<AlarmView>): void {
    this.selection.renew(rows);
  }

  protected override async readAnew(): Promise<boolean> {
    await this.selection.deselectDeleted((page) => this.fetchOwn(page));
    return super.readAnew();
  }

  protected ask(message: string, work: () => Promise<unknown>): void {
    void this.basePageService.alertCancel({ header: '提 示', message }, () => void this.saving.run(work));
  }
}
