import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** The user does not let the app know where he is. */
export class LocationRefused extends Error {}

/** In WGS-84 degrees. */
export interface Position {
  longitude: number;
  latitude: number;
}

const options = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 30_000 };

@Injectable({ providedIn: 'root' })
export class LocationService {
  /** Where the phone is. Fails when it can't tell: its location is switched off, or takes too long. */
  position(): Promise<Position> {
    return Capacitor.isNativePlatform() ? askPhone() : askBrowser();
  }
}

async function askPhone(): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation');
  // An approximate place is enough: the user may grant no more.
  const { coarseLocation } = await Geolocation.requestPermissions();
  if (coarseLocation !== 'granted') throw new LocationRefused();
  return (await Geolocation.getCurrentPosition(options)).coords;
}

function askBrowser(): Promise<Position> {
  return new Promise((resolve, reject) => {
    const refuse = (error: GeolocationPositionError) =>
      reject(error.code === error.PERMISSION_DENIED ? new LocationRefused() : new Error(error.message));
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), refuse, options);
  });
}
