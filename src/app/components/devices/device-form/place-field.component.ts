import { Component, Input, inject } from '@angular/core';
import type { PickedLocation } from '@app/components/maps/select-location.page';
import { OverlayService } from '@app/services/overlay.service';
import { PointPlace } from './point-place';

/** Form row for the location of a check point, which can be typed or marked on a map. */
@Component({
  selector: 'app-place-field',
  templateUrl: 'place-field.component.html',
  standalone: false,
})
export class PlaceFieldComponent {
  @Input({ required: true }) place!: PointPlace;
  @Input() disabled = false;
  private readonly overlays = inject(OverlayService);

  async pick(): Promise<void> {
    const { SelectLocationPage } = await import('@app/components/maps/select-location.page');
    const { place } = this;
    const picked = await this.overlays.modal<PickedLocation, InstanceType<typeof SelectLocationPage>>(SelectLocationPage, {
      start: place.point,
    });
    if (picked) place.take(picked);
  }
}
