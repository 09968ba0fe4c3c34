/** Longitude and latitude in degrees, as BD-09 unless another system is mentioned. */
export interface MapPoint {
  lng: number;
  lat: number;
}

/** BD-09 is used by Baidu's maps, GCJ-02 by all other maps in China, and WGS-84 by satellites. */
export type CoordinateSystem = 'bd09' | 'gcj02' | 'wgs84';

type Conversion = (lng: number, lat: number) => MapPoint;

interface Decimal {
  digits: string;
  places: number;
}

/** Splits a number into its digits and the number of decimal places. */
function decimal(value: number): Decimal {
  const [mantissa, exponent = '0'] = String(value).split('e');
  const [whole, fraction = ''] = mantissa.split('.');
  return { digits: whole + fraction, places: fraction.length - Number(exponent) };
}

function shift(value: number, places: number): number {
  const { digits, places: own } = decimal(value);
  return Number(`${digits}e${places - own}`);
}

/** Multiplies without rounding errors: 0.1 × 3 is 0.3. */
export function accMul(a: number, b: number): number {
  const [one, other] = [decimal(a), decimal(b)];
  return Number(`${BigInt(one.digits) * BigInt(other.digits)}e${-one.places - other.places}`);
}

/** Divides without rounding errors: 0.3 ÷ 0.1 is 3. */
export function accDiv(a: number, b: number): number {
  const [one, other] = [decimal(a), decimal(b)];
  return shift(Number(one.digits) / Number(other.digits), other.places - one.places);
}

/** Returns the inverse of a conversion. It is calculated iteratively, because there is no exact formula. */
function inverse(convert: Conversion): Conversion {
  return (lng, lat) => {
    const guess = { lng, lat };
    for (let round = 0; round < 8; round++) {
      const reached = convert(guess.lng, guess.lat);
      guess.lng += lng - reached.lng;
      guess.lat += lat - reached.lat;
    }
    return guess;
  };
}

const angle = (3000 * Math.PI) / 180;

/** From GCJ-02 to BD-09. */
export function bdEncrypt(lng: number, lat: number): MapPoint {
  const radius = Math.hypot(lng, lat) + 0.00002 * Math.sin(lat * angle);
  const direction = Math.atan2(lat, lng) + 0.000003 * Math.cos(lng * angle);
  return { lng: radius * Math.cos(direction) + 0.0065, lat: radius * Math.sin(direction) + 0.006 };
}

/** From BD-09 to GCJ-02. */
export const bdDecrypt = inverse(bdEncrypt);

const waves = (value: number, ...parts: [height: number, length: number][]) =>
  parts.reduce((sum, [height, length]) => sum + (height * 2 * Math.sin((value * Math.PI) / length)) / 3, 0);

/** From WGS-84 to GCJ-02, by the ellipsoid of Krassowski. */
function gcjEncrypt(lng: number, lat: number): MapPoint {
  const [x, y] = [lng - 105, lat - 35];
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2]);
  const root = Math.sqrt(Math.abs(x)) / 10;
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + root + ripple;
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 2 * root + ripple;
  const eastern = east + waves(x, [20, 1], [40, 3], [150, 12], [300, 30]);
  const northern = north + waves(y, [20, 1], [40, 3], [160, 12], [320, 30]);
  const latitude = (lat * Math.PI) / 180;
  const flattening = 0.00669342162296594323;
  const bend = 1 - flattening * Math.sin(latitude) ** 2;
  const metres = 180 / Math.PI / 6378245;
  return {
    lng: lng + (eastern * metres * Math.sqrt(bend)) / Math.cos(latitude),
    lat: lat + (northern * metres * bend ** 1.5) / (1 - flattening),
  };
}

const gcjDecrypt = inverse(gcjEncrypt);

/** Converts coordinates of another system to coordinates of the map. */
export function toMap({ lng, lat }: MapPoint, system: CoordinateSystem): MapPoint {
  if (system === 'bd09') return { lng, lat };
  const common = system === 'wgs84' ? gcjEncrypt(lng, lat) : { lng, lat };
  return bdEncrypt(common.lng, common.lat);
}

/** Converts coordinates of the map to coordinates of another system. */
export function fromMap({ lng, lat }: MapPoint, system: CoordinateSystem): MapPoint {
  if (system === 'bd09') return { lng, lat };
  const common = bdDecrypt(lng, lat);
  return system === 'wgs84' ? gcjDecrypt(common.lng, common.lat) : common;
}

/**
 * Coordinates of a check point in the backend, in degrees × 100,000. `lng` and `lat` are GCJ-02, the others BD-09. 0 or
 * '' means unknown.
 */
export interface StoredPlace {
  lng?: number | '';
  lat?: number | '';
  baiduLng?: number | '';
  baiduLat?: number | '';
}

const scale = 100_000;

export function toStored({ lng, lat }: MapPoint) {
  const common = bdDecrypt(lng, lat);
  return {
    lng: accMul(common.lng, scale),
    lat: accMul(common.lat, scale),
    baiduLng: accMul(lng, scale),
    baiduLat: accMul(lat, scale),
  };
}

export function fromStored({ lng, lat, baiduLng, baiduLat }: StoredPlace): MapPoint | undefined {
  if (!lng || !lat) return undefined;
  if (baiduLng && baiduLat) return { lng: accDiv(baiduLng, scale), lat: accDiv(baiduLat, scale) };
  return bdEncrypt(accDiv(lng, scale), accDiv(lat, scale));
}
