/*
 * Checks `toPointInfo` with a copy that lacks fields such as `qrNo`. The order's `taskId` must not
 * be carried over either.
 */
import { StoredCheckPoint } from '@app/services/offline/storage.service';
import { toPointInfo } from './local-copies';

it('leaves out unknown fields of a stored check point, so that saving does not clear them', () => {
  const copy = { id: 5, checkPointId: 7, checkPointName: '配电间', floorName: '3层', taskId: [1] } as StoredCheckPoint;
  expect(Object.keys(toPointInfo(copy))).toEqual(['id', 'pointName', 'buildingFloorName']);
});
