/*
 * Answers a reverse geocoding call with an address and nearby points computed from the coordinates
 * alone, so equal coordinates give an equal reply.
 */
import type { Call, Routes } from '../routes';
import { streets } from '../site/streets';

const places = ['消防水源取水点', '地铁站出入口', '小区东门', '停车场入口', '社区服务中心'];

/** Address search of a map service. Its reply is a JavaScript call (JSONP). */
export const address: Routes = {
  '/user/getAddressByLngLat': ({ body }: Call<{ location: string }>) => {
    // Input without a comma leaves `lng` undefined, which the finite check rejects.
    const [lat, lng] = body.location.split(',').map(Number);
    if (!Number.isFinite(lat) || !Number.isFinite(lng)) return { status: 500, msg: '位置不正确' };
    // For 10.5,20.25 this is 30750, hence house number 231, since 30750 % 280 is 230.
    const number = Math.round(Math.abs(lat + lng) * 1000);
    const addr = `滨江区${streets[number % streets.length]}${(number % 280) + 1}号`;
    const pois = places.map((name, index) => ({
      uid: `${number}-${index}`,
      name,
      addr,
      point: { x: lng + (index - 2) * 0.0004, y: lat + ((index * 2) % 5) * 0.0003 },
    }));
    return {
      object: `renderReverse&&renderReverse(${JSON.stringify({ status: 0, result: { formatted_address: `东海省澜州市${addr}`, pois } })});`,
    };
  },
};
