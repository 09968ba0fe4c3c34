import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** The user denied access to the location. */
export class LocationRefused extends Error {}

/** WGS-84 coordinates in degrees. */
interface Position {
  longitude: number;
  latitude: number;
}

const options = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 30_000 };

@Injectable({ providedIn: 'root' })
export class LocationService {
  /** Rejects if the location is turned off, denied, or not found in time. */
  position(): Promise<Position> {
    return Capacitor.isNativePlatform() ? askPhone() : askBrowser();
  }
}

async function askPhone(): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation');
  // The user may grant only the approximate location, which is enough here.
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
