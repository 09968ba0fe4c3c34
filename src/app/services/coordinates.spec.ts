/*
 * Checks the decimal arithmetic, the conversions between the coordinate systems, and the way to
 * the backend's format and back.
 */
import { MapPoint, accDiv, accMul, bdDecrypt, bdEncrypt, fromMap, fromStored, toMap, toStored } from './coordinates';

describe('coordinates', () => {
  // `toBe` allows no deviation. 1e-7 is included because JavaScript prints it with an exponent:
  // digits 1 with 7 places, times 100000, gives 100000e-7, which is 0.01.
  it.each([
    [accMul(0.1, 3), 0.3],
    [accMul(-114.025973664, 100_000), -11402597.3664],
    [accMul(1e-7, 100_000), 0.01],
    [accDiv(0.3, 0.1), 3],
    [accDiv(-11402597.3664, 100_000), -114.025973664],
    [accDiv(0, 100_000), 0],
    [accDiv(0.01, 100_000), 1e-7],
  ])('are calculated without rounding errors: %d', (result, expected) => expect(result).toBe(expected));

  const near = (point: MapPoint, lng: number, lat: number, within: number) =>
    expect(Math.max(Math.abs(point.lng - lng), Math.abs(point.lat - lat))).toBeLessThan(within);

  it('match the published conversions', () => {
    near(bdEncrypt(116.404, 39.915), 116.41036949371029, 39.92133699351021, 1e-12);
    near(bdDecrypt(116.404, 39.915), 116.39762729119315, 39.90865673957631, 1e-6);
    const common = { lng: 116.41024449916938, lat: 39.91640428150164 };
    // `toMap` goes from WGS-84 through GCJ-02 to BD-09, and `fromMap` undoes only the last step,
    // so this compares the GCJ-02 stage.
    near(fromMap(toMap({ lng: 116.404, lat: 39.915 }, 'wgs84'), 'gcj02'), common.lng, common.lat, 1e-10);
  });

  it('do not drift when a place is saved and loaded repeatedly', () => {
    const start = { lng: 114.025973664, lat: 22.54605355 };
    let point: MapPoint = start;
    for (let round = 0; round < 100; round++) {
      const { lng, lat } = toStored(point);
      // A place stored without BD-09 coordinates, on a map with WGS-84 tiles.
      point = toMap(fromMap(fromStored({ lng, lat })!, 'wgs84'), 'wgs84');
    }
    near(point, start.lng, start.lat, 1e-10);
    // With stored BD-09 values only the decimal point moves, there and back, so the result is
    // exactly equal.
    expect(fromStored(toStored(start))).toEqual(start);
  });

  // A 0 in `lng` decides, although both BD-09 values are present.
  it('are unknown without GCJ-02 coordinates', () =>
    expect(fromStored({ lng: 0, lat: 2254605, baiduLng: 11402597, baiduLat: 2254605 })).toBeUndefined());
});
