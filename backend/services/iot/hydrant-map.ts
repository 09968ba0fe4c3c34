/*
 * Supplies the hydrant map with the bound hydrants, their coordinates and a status derived from
 * active events. The list follows the filters of the request, but the totals do not.
 */
import { includesText, type Call, type Routes } from '../../routes';
import { activeEventsBySensor } from '../../site/monitoring/status';
import { boundSensors } from './binding';
import { filterValues, describe } from './query';

export const hydrantMap: Routes = {
  '/water/device/findHydrantDeviceCheckPoints': (call: Call<{ deviceStatus?: number; pointQrNo?: string }>) => {
    const { site, projectId, body } = call;
    const active = activeEventsBySensor(site, projectId, 'hydrant');
    const hydrants = boundSensors(call, 'hydrant').map((sensor) => {
      const { deviceId, checkPointId, pointName, pointQrNo, pointLocationDesc } = describe(site, sensor);
      // Each bound hydrant needs an existing check point, since the coordinates come from there
      // and not from the sensor.
      const { lng, lat, baiduLng, baiduLat } = site.checkPoints.get(checkPointId)!;
      return {
        deviceId,
        pointName,
        pointQrNo,
        pointLocationDesc,
        deviceStatus: active.has(sensor.id) ? 2 : 1,
        ...{ lng, lat, baiduLng, baiduLat },
      };
    });
    const wanted = filterValues(body.deviceStatus);
    // The totals are taken before filtering: with 10 hydrants, 2 of them with active events, a
    // filter for status 2 lists 2 but still reports 10 in total.
    return {
      object: {
        hydrantDeviceNum: { failDevice: active.size, deviceTotal: hydrants.length },
        checkPointList: hydrants.filter(
          ({ deviceStatus, pointQrNo }) =>
            (wanted?.includes(String(deviceStatus)) ?? true) && includesText(pointQrNo, body.pointQrNo),
        ),
      },
    };
  },
};
