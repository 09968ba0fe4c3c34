import { Component, DestroyRef, Input, NgModule, OnInit, ViewChild, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { UiModule } from '@app/components/ui/ui.module';
import { MapPoint, toStored } from '@app/services/coordinates';
import { FireHydrantService, Poi, Surroundings } from '@app/services/fire-hydrant.service';
import { OverlayService } from '@app/services/overlay.service';
import { Stay } from '@app/services/stay';
import { MapComponent, MapModule } from './map.component';
import { OwnPlace } from './own-place';

export interface PickedLocation {
  /** In the coordinate system in which check points are stored. */
  point: ReturnType<typeof toStored>;
  address: string;
}

const defaultCentre = { lng: 114.025973664, lat: 22.54605355 };

/** Full-screen map on which the user marks a place, and then selects one of the addresses around it. */
@Component({
  selector: 'app-map',
  templateUrl: 'select-location.page.html',
  styleUrl: 'select-location.page.scss',
  standalone: false,
})
export class SelectLocationPage implements OnInit {
  /** The place that is marked at first. By default, it is the position of the phone. */
  @Input() start?: MapPoint;
  /** The address of the marked place, followed by places around it. */
  addressArr: Poi[] = [];
  addressId: Poi['uid'] = 0;
  pin?: MapPoint;
  isLoading = false;
  private hasTicked = false;
  private centre: MapPoint = defaultCentre;

  @ViewChild(MapComponent, { static: true }) private readonly map!: MapComponent;
  private loading?: Subscription;
  private readonly stay = new Stay();
  private readonly ownPlace = inject(OwnPlace);
  private readonly fireHydrantService = inject(FireHydrantService);
  private readonly overlays = inject(OverlayService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
  }

  ngOnInit(): void {
    const centre = this.start ?? defaultCentre;
    this.map.show(centre);
    if (this.start) return this.mark(centre);
    this.loadAddresses(centre);
    void this.locate();
  }

  mark(point: MapPoint): void {
    this.pin = point;
    this.loadAddresses(point);
  }

  tick({ uid }: Poi): void {
    this.addressId = uid;
    this.hasTicked = true;
  }

  confirm(): void {
    const chosen = this.addressArr.find(({ uid }) => uid === this.addressId);
    if (!chosen) return;
    const { x: lng, y: lat } = chosen.point;
    this.close({ point: toStored({ lng, lat }), address: chosen.name || chosen.addr || '' });
  }

  close(picked?: PickedLocation): void {
    void this.overlays.close(picked);
  }

  private async locate(): Promise<void> {
    const place = await this.ownPlace.find(this.stay);
    // Keeps the place or address that the user has selected while the phone was being located.
    if (!place || this.hasTicked || !this.map.isFree) return;
    this.map.show(place);
    this.mark(place);
  }

  /** Loads the addresses around a point, by default those that could not be loaded before. */
  loadAddresses(point = this.centre): void {
    this.centre = point;
    this.loading?.unsubscribe();
    this.addressArr = [];
    this.isLoading = true;
    this.loading = this.fireHydrantService.getLatLng(point).subscribe((found) => {
      this.isLoading = false;
      if (found) this.offer(point, found);
    });
  }

  private offer({ lng, lat }: MapPoint, { formatted_address: name, pois = [] }: Surroundings): void {
    this.addressArr = [{ uid: 1, name, point: { x: lng, y: lat } }, ...pois];
    this.addressId = 1;
  }
}

@NgModule({ declarations: [SelectLocationPage], imports: [ComponentsModule, MapModule, ModalHeaderModule, UiModule] })
export class SelectLocationPageModule {}
