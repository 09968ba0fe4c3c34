/*
 * Reads the phone's position and converts it from WGS 84 to map coordinates. A failed request
 * doesn't reject: it resolves to undefined, usually after a message, so callers need only check
 * for a missing result.
 */
import { Injectable, inject } from '@angular/core';
import { EmptyError } from 'rxjs';
import { LocationRefused, LocationService } from '@app/platform/location';
import { BasePageService } from '@app/services/base-page.service';
import { MapPoint, toMap } from '@app/services/coordinates';
import { Stay } from '@app/services/stay';

/** Finds the user's position. Shows a message if that fails. */
@Injectable({ providedIn: 'root' })
export class OwnPlace {
  private readonly location = inject(LocationService);
  private readonly basePageService = inject(BasePageService);

  async find(stay: Stay): Promise<MapPoint | undefined> {
    try {
      const { longitude: lng, latitude: lat } = await stay.during(this.location.position());
      return toMap({ lng, lat }, 'wgs84');
    } catch (error) {
      // `EmptyError` means that the user left the screen during the search, so it passes without a
      // message.
      if (error instanceof LocationRefused) void this.basePageService.toast({ message: '没有获得权限，无法定位' });
      else if (!(error instanceof EmptyError)) void this.basePageService.alert({ message: '请打开手机gps定位设置' });
      return undefined;
    }
  }
}
