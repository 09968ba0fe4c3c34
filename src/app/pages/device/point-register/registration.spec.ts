import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, deletedDevice } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Missing } from '@app/services/request/readers';
import { ScanService } from '@app/services/scan.service';
import { RegisteredPoint, Registration, mergeCards } from './registration';

const point = {
  id: 7,
  qrNo: 'A7',
  pointName: '配电间',
  buildingName: '1号楼',
  orgName: '巡查组',
  buildingFloorId: 3,
} as RegisteredPoint;
const card = (id: number | '', deviceName: string, num = 1) => ({ id, deviceName, num, deviceTypeId: 5 }) as CheckPointDevice;

describe('Registration', () => {
  const accepted = { status: 200 };
  const lost = {};
  const label = (id: number, values = {}) =>
    of({ status: 200, obj: { type: 1 }, object: { id, qrNo: '', projectId: 1, ...values } });
  const devices = { modifyCheckPoint: vi.fn(), saveDevices: vi.fn(), findDeviceList: vi.fn(), findCheckPointDetails: vi.fn() };
  const labels = { findLabel: vi.fn() };
  let registration: Registration;

  beforeEach(() => {
    vi.resetAllMocks();
    devices.modifyCheckPoint.mockReturnValue(of(accepted));
    devices.saveDevices.mockReturnValue(of(accepted));
    devices.findDeviceList.mockReturnValue(of([]));
    TestBed.configureTestingModule({
      providers: [
        Registration,
        { provide: DeviceService, useValue: devices },
        { provide: ScanService, useValue: labels },
        { provide: CommonService, useValue: { projectId: 1 } },
      ],
    });
    registration = TestBed.inject(Registration);
    registration.begin();
  });

  it('registers a new check point under the id of its label, without the names that are only shown', async () => {
    labels.findLabel.mockReturnValue(label(9));
    expect(await registration.savePoint({ ...point, card: [card('', '警铃')] })).toBe(9);
    const [[body]] = devices.modifyCheckPoint.mock.calls;
    expect(body).toMatchObject({ id: 9, pointName: '配电间', card: [{ checkPointId: 9 }] });
    for (const name of ['buildingName', 'orgName']) expect(body).not.toHaveProperty(name);
  });

  it.each([
    ['of another project', label(7, { projectId: 2 }), '该二维码不属于本项目'],
    ['of another check point', label(8, { buildingId: 4 }), '该二维码已被登记'],
    ['that somebody else has just registered', label(7, { buildingId: 4 }), '该二维码已被登记'],
  ])('refuses a label %s', async (_, found, message) => {
    labels.findLabel.mockReturnValue(found);
    await expect(registration.savePoint(point)).rejects.toMatchObject({ message, isLabel: true });
    expect(devices.modifyCheckPoint).not.toHaveBeenCalled();
  });

  it('knows its own check point again when the answer was lost', async () => {
    labels.findLabel.mockReturnValueOnce(label(7)).mockReturnValue(label(7, { buildingId: 4 }));
    devices.modifyCheckPoint.mockReturnValueOnce(of(lost));
    await expect(registration.savePoint(point)).rejects.toMatchObject({ message: '' });
    devices.findCheckPointDetails.mockReturnValue(of({ ...point, pointName: 'of somebody else' }));
    await expect(registration.savePoint(point)).rejects.toMatchObject({ isLabel: true });
    devices.findCheckPointDetails.mockReturnValue(of(point));
    expect(await registration.savePoint(point)).toBe(7);
  });

  it('looks at the label only where a stored check point gets another one', async () => {
    registration.begin('A7');
    await registration.savePoint(point);
    expect(labels.findLabel).not.toHaveBeenCalled();
    labels.findLabel.mockReturnValue(throwError(() => new Error('No network')));
    await expect(registration.savePoint({ ...point, qrNo: 'A8' })).rejects.toThrow();
  });

  it("sends no device twice that the backend has from an earlier try, and takes nobody else's for its own", async () => {
    const sent = (one: CheckPointDevice, changes = {}) => ({ ...one, ...changes, sentAs: one });
    const cards = [card(3, '警铃'), sent(card('', '警铃')), sent(card('', '警铃'), { num: 5 }), card('', '手报', 2)];
    const removed = [card(4, '手报', 2), sent(card('', '喷头')), card('', '温感')].map((gone) => ({
      ...gone,
      status: deletedDevice,
    }));
    const stored = [card(3, '警铃'), card(4, '手报', 2), card(11, '警铃'), card(12, '警铃'), card(13, '喷头'), card(14, '温感')];
    devices.findDeviceList.mockReturnValue(of(stored));
    const note = vi.fn();
    await registration.saveDevices(7, cards, removed, note);
    const { saveDevices } = devices.saveDevices.mock.lastCall![0] as { saveDevices: CheckPointDevice[] };
    expect(saveDevices.map(({ id, num }) => [id, num])).toEqual([
      [3, 1],
      [11, 1],
      [12, 5],
      ['', 2],
      [4, 2],
      [13, 1],
      ['', 1],
    ]);
    expect(saveDevices.some((one) => 'sentAs' in one)).toBe(false);
    devices.saveDevices.mockClear();
    devices.findDeviceList.mockReturnValue(throwError(() => Missing.because('系统维护中')));
    await expect(registration.saveDevices(7, cards, [], note)).rejects.toMatchObject({ why: '系统维护中' });
    expect(devices.saveDevices).not.toHaveBeenCalled();
  });
});

it('puts what a user wrote on cards over the devices as others have changed them meanwhile', () => {
  const before = [card(1, '警铃'), card(2, '手报'), card(3, '喷头'), card(4, '温感')];
  const written = [card(1, '警铃', 5), card(2, '手报'), card(4, '温感'), card('', '水泵')];
  const removed = [card(3, '喷头'), { ...card('', '气体'), sentAs: card('', '气体') }];
  const stored = [{ ...card(1, '警铃'), memo: '已换' }, card(2, '手报', 9), card(3, '喷头'), card(5, '广播'), card(6, '气体')];
  expect(mergeCards(stored, before, written, removed)).toEqual([
    { ...card(1, '警铃', 5), memo: '已换' },
    card(2, '手报', 9),
    card(5, '广播'),
    card('', '水泵'),
  ]);
});
