import { Directive, inject } from '@angular/core';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { StateChip } from '@app/kinds/device-kind';
import { EventQuery } from '@app/services/alarm-event';
import { LiveConnection } from '@app/services/live-connection';
import { AlarmEventListBase } from './alarm-event-list-page';
import { AlarmEvents } from './alarm-events';
import { WatchedEvents } from './watched-events';

/** Events that somebody watches: they are read anew as soon as the backend tells of a change. */
@Directive()
export abstract class ChartPageBase extends AlarmEventListBase {
  override readonly events = inject(AlarmEvents) as WatchedEvents;
  override readonly isOneEvent = false;
  override readonly filtersAtHeading = true;
  protected readonly looks = this.events.kind.events.live;
  protected override readonly searchesAsTyped = true;
  abstract override readonly live: LiveConnection;

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.live.open();
  }

  override doRefresh(event?: GestureEvent): void {
    if (event) this.live.check();
    super.doRefresh(event);
  }

  /** The live connection does so. */
  protected override loadStates(): void {
    return;
  }

  /** Tells whether all came. */
  protected async readAnew(): Promise<boolean> {
    const [isListed, isCounted] = await Promise.all([this.pages.follow(), this.loadAround()]);
    return isListed && isCounted;
  }

  /** Reads what stands above the list and changes with it, and tells whether it came. */
  protected abstract loadAround(): Promise<boolean>;

  protected override criteria(): EventQuery {
    return this.choices();
  }

  protected offer(filter: string, chips: readonly StateChip[]): void {
    for (const group of this.groups) if (group.name === filter) group.chips = chips;
  }
}
