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
  protected abstract readonly live: LiveConnection;

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.live.open();
  }

  /** Whoever pulls may have noticed that nothing comes any more. */
  override doRefresh(event?: GestureEvent): void {
    if (event) this.live.renew();
    super.doRefresh(event);
  }

  /** What the backend's notice of a change is answered with. In a fire one follows the other: the user stays where he reads. */
  protected readAnew(): Promise<void> {
    this.followDays();
    this.loadAround();
    return this.pages.refresh();
  }

  /** Reads what stands above the list and changes with it. */
  protected abstract loadAround(): void;

  protected override criteria(): EventQuery {
    return this.choices();
  }

  protected offer(filter: string, chips: readonly StateChip[]): void {
    for (const group of this.groups) if (group.name === filter) group.chips = chips;
  }
}
