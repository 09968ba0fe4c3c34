import { Directive, inject } from '@angular/core';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { StateChip } from '@app/kinds/device-kind';
import { EventQuery } from '@app/services/alarm-event';
import { LiveConnection } from '@app/services/live-connection';
import { AlarmEventListBase } from './alarm-event-list-page';
import { AlarmEvents } from './alarm-events';
import { WatchedEvents } from './watched-events';

/** Base class of event screens that reload when the backend reports a change over `live`. */
@Directive()
export abstract class ChartPageBase extends AlarmEventListBase {
  override readonly events = inject(AlarmEvents) as WatchedEvents;
  override readonly isOneEvent = false;
  override readonly filtersAtHeading = true;
  protected readonly config = this.events.kind.events.live;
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

  /** Does nothing, because the live connection reloads the states. */
  protected override loadStates(): void {
    return;
  }

  /** Reloads the list and the figures above it. Resolves to true if both succeeded. */
  protected async readAnew(): Promise<boolean> {
    const [isListed, isCounted] = await Promise.all([this.pages.follow(), this.loadAround()]);
    return isListed && isCounted;
  }

  /** Loads the figures above the list. Resolves to true if that succeeded. */
  protected abstract loadAround(): Promise<boolean>;

  protected override criteria(): EventQuery {
    return this.choices();
  }

  protected offer(filter: string, chips: readonly StateChip[]): void {
    for (const group of this.groups) if (group.name === filter) group.chips = chips;
  }
}
