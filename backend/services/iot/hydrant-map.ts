import { holds, type Call, type Routes } from '../../routes';
import { presentEvents } from '../../site/monitoring/status';
import { boundIn } from './binding';
import { asked, describe } from './query';

/** Hydrants with their coordinates. */
export const hydrantMap: Routes = {
  '/water/device/findHydrantDeviceCheckPoints': (call: Call<{ deviceStatus?: number; pointQrNo?: string }>) => {
    const { site, projectId, body } = call;
    const present = presentEvents(site, projectId, 'hydrant');
    const hydrants = boundIn(call, 'hydrant').map((sensor) => {
      const { deviceId, checkPointId, pointName, pointQrNo, pointLocationDesc } = describe(site, sensor);
      const { lng, lat, baiduLng, baiduLat } = site.checkPoints.get(checkPointId)!;
      return {
        deviceId,
        pointName,
        pointQrNo,
        pointLocationDesc,
        deviceStatus: present.has(sensor.id) ? 2 : 1,
        ...{ lng, lat, baiduLng, baiduLat },
      };
    });
    const wanted = asked(body.deviceStatus);
    return {
      object: {
        hydrantDeviceNum: { failDevice: present.size, deviceTotal: hydrants.length },
        checkPointList: hydrants.filter(
          ({ deviceStatus, pointQrNo }) => (wanted?.includes(String(deviceStatus)) ?? true) && holds(pointQrNo, body.pointQrNo),
        ),
      },
    };
  },
};
