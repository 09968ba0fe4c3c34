/*
 * Checks which message `findProblem` returns first. Each table row overrides some fields of a
 * device that has an id and one image.
 */
import { FaultDevice } from '@app/services/fault-repair';
import { DeviceFault, findProblem, newFault } from './device-fault';

describe('findProblem', () => {
  const image = { name: '', src: '' };
  const fault = (changes: Partial<DeviceFault>): DeviceFault => ({
    ...newFault({ id: 1, deviceName: '', qrNo: '' }),
    images: [image],
    ...changes,
  });

  // The second and third rows differ only in `needsPhoto`: without that requirement, missing
  // images are passed over and the blank part is reported.
  it.each<[string, Partial<DeviceFault>, boolean]>([
    ['设备数据不完整，无法报修', newFault({} as FaultDevice), true],
    ['请上传报修图片', { images: [] }, true],
    ['请选择部位', { images: [] }, false],
    ['请选择部位', { faultLocations: ['a', ''], faultDescriptions: ['b', ''] }, true],
    ['请填写描述', { faultLocations: ['a', 'c'], faultDescriptions: ['b', ''] }, true],
    ['', { faultLocations: ['a'], faultDescriptions: ['b'] }, true],
  ])('returns "%s"', (missing, changes, needsPhoto) => {
    expect(findProblem(fault(changes), needsPhoto)).toBe(missing);
  });
});
