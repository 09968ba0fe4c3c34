import { Component, Input, inject } from '@angular/core';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';

export interface MoreButton {
  name: string;
  /** Value that is returned when the user taps the button. */
  eve: string;
}

/** Menu below a button in the header. Returns the selected entry, and also publishes it as the event `morePopver`. */
@Component({
  selector: 'app-more',
  template: `
    @for (btn of btns; track btn.eve) {
      <button type="button" (click)="choose(btn)">{{ btn.name }}</button>
    }
  `,
  styleUrl: 'more-popover.component.scss',
  standalone: false,
})
export class MorePopoverComponent {
  @Input() btns: MoreButton[] = [];
  private readonly eventsService = inject(EventsService);
  private readonly overlays = inject(OverlayService);

  choose({ eve }: MoreButton): void {
    this.eventsService.observer?.next(eve);
    this.eventsService.publish('morePopver', eve);
    void this.overlays.close(eve);
  }
}
