/*
 * Checks how a check point gets its id, when its label is refused, what happens after a lost
 * reply, and how device cards are matched with stored devices. The Registration tests replace the
 * backend services with mocks, and each starts with an unregistered check point unless it calls
 * begin() with a label. The last two tests call the card functions directly, without Angular.
 */
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, RegisteredPoint, deletedDevice } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { mergeChanges } from '@app/services/kept/merge-changes';
import { orderTimeout } from '@app/services/request/http-options';
import { Unanswered } from '@app/services/request/readers';
import { ScanService } from '@app/services/scan.service';
import { Registration, adoptIds, replaceCard, shownCards } from './registration';

const point = {
  id: 7,
  qrNo: 'A7',
  pointName: '配电间',
  buildingName: '1号楼',
  orgName: '巡查组',
  buildingFloorId: 3,
} as unknown as RegisteredPoint;
const card = (id: number | '', deviceName: string, num = 1) => ({ id, deviceName, num, deviceTypeId: 5 }) as CheckPointDevice;

describe('Registration', () => {
  const accepted = { status: 200 };
  // With the defaults, the label belongs to the project of the tests and is free. A `buildingId`
  // makes it count as registered.
  const label = (id: number, values = {}) =>
    of({ status: 200, obj: { type: 1 }, object: { id, qrNo: '', projectId: 1, ...values } });
  const devices = { modifyCheckPoint: vi.fn(), saveDevices: vi.fn(), findDeviceList: vi.fn(), findCheckPointDetails: vi.fn() };
  const labels = { findLabel: vi.fn() };
  let registration: Registration;

  beforeEach(() => {
    // Drops the return values that an earlier test has set, so the defaults have to be set again
    // below.
    vi.resetAllMocks();
    devices.modifyCheckPoint.mockReturnValue(of(accepted));
    devices.saveDevices.mockReturnValue(of(accepted));
    devices.findDeviceList.mockReturnValue(of([]));
    // Orders is not replaced, so the tests of lost replies run through its real checks and
    // waiting.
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

  it('registers a new check point with its devices under the id of its label', async () => {
    labels.findLabel.mockReturnValue(label(9));
    expect(await registration.savePoint(point, {}, [card('', '手报')])).toBe(9);
    // The id 9 of the label replaces the 7 of the form, both in the check point and in its device.
    const sent = { ...point, id: 9, card: [{ ...card('', '手报'), checkPointId: 9 }] };
    expect(devices.modifyCheckPoint).toHaveBeenCalledWith(sent);
  });

  // The last case has the same id as the form, 7, but nothing was sent before, so the label can't
  // be the user's own.
  it.each([
    ['of another project', label(7, { projectId: 2 }), '该二维码不属于本项目'],
    ['of another check point', label(8, { buildingId: 4 }), '该二维码已被登记'],
    ['that is unknown', of({ status: 0 }), '该二维码不属于本项目'],
    ['that a colleague has just registered', label(7, { buildingId: 4 }), '该二维码已被登记'],
  ])('refuses a label %s', async (_, found, message) => {
    labels.findLabel.mockReturnValue(found);
    await expect(registration.savePoint(point, {}, [])).rejects.toThrow(message);
    expect(devices.modifyCheckPoint).not.toHaveBeenCalled();
  });

  it('continues after a lost reply if the check point is stored, and recognises it on the next attempt', async () => {
    // The label is free on the first lookup and registered from the second on, as if the
    // unanswered request had been carried out.
    labels.findLabel.mockReturnValueOnce(label(7)).mockReturnValue(label(7, { buildingId: 4 }));
    devices.modifyCheckPoint.mockReturnValueOnce(of(new Unanswered(Date.now())));
    devices.findCheckPointDetails.mockReturnValue(of(point));
    expect(await registration.savePoint(point, {}, [])).toBe(7);
    // Starting again forgets both the registered label and the lost check point. The label with id
    // 7 can then no longer be matched with an earlier attempt, and is refused.
    registration.begin();
    devices.findCheckPointDetails.mockReturnValue(of({ ...point, pointName: 'of a colleague' }));
    await expect(registration.savePoint(point, {}, [])).rejects.toThrow('该二维码已被登记');
  });

  it('waits until an earlier version without a response can no longer arrive', async () => {
    vi.useFakeTimers();
    registration.begin('A7');
    // Must follow begin(), which would clear it.
    registration.lost = { point: { ...point, pointName: '水泵房' }, sentAt: Date.now() };
    // An empty record differs from the lost version, so that version counts as not stored and may
    // still arrive.
    devices.findCheckPointDetails.mockReturnValue(of({}));
    const send = vi.fn(() => of(accepted));
    // modifyCheckPoint is called as soon as the request is built, so its calls would prove
    // nothing. With defer, `send` runs only when the request is subscribed to.
    devices.modifyCheckPoint.mockReturnValue(defer(send));
    const saving = registration.savePoint(point, {}, []);
    // The checks fall 5 seconds before and, after 10 more seconds, 5 seconds after the timeout.
    await vi.advanceTimersByTimeAsync(orderTimeout - 5000);
    expect(send).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await saving).toBe(7);
    vi.useRealTimers();
  });

  it('checks the label only if a stored check point gets another one', async () => {
    // The number equals that of the form, so the id is returned without a lookup. The change to A8
    // below needs one, and its failure rejects the saving.
    registration.begin('A7');
    await registration.savePoint(point, {}, []);
    expect(labels.findLabel).not.toHaveBeenCalled();
    labels.findLabel.mockReturnValue(throwError(() => new Error('No network')));
    await expect(registration.savePoint({ ...point, qrNo: 'A8' }, {}, [])).rejects.toThrow();
  });

  it('refuses a check point without a label', async () => {
    registration.begin('A7');
    await expect(registration.savePoint({ ...point, qrNo: '' }, {}, [])).rejects.toThrow('该二维码不属于本项目');
  });

  it('sends all devices, and marks removed ones as deleted', async () => {
    // The new card loses its `sentAs` on sending. Device 4 is stored but no longer in the form, so
    // it is added with the deleted status.
    await registration.saveDevices(7, [{ ...card('', '手报'), sentAs: card('', '手报') }], [card(4, '喷头')]);
    const { saveDevices } = devices.saveDevices.mock.lastCall![0] as { saveDevices: CheckPointDevice[] };
    expect(saveDevices).toEqual([
      { ...card('', '手报'), checkPointId: 7 },
      { ...card(4, '喷头'), checkPointId: 7, status: deletedDevice },
    ]);
  });
});

it('keeps a registered device if its card is reset, and shows it again if the new card is deleted', () => {
  const [alarm, bell] = [card(4, '手报'), card(5, '警铃')];
  // The first reset gives the alarm and a new card that replaces 4. Editing the new card again
  // passes the 4 on, so the alarm stays hidden.
  const again = replaceCard(replaceCard(alarm, card('', '喷头'))[1], card('', '排烟口'));
  const cards = [alarm, ...again, bell];
  expect(shownCards(cards).map(({ deviceName }) => deviceName)).toEqual(['排烟口', '警铃']);
  expect(shownCards([alarm, bell])).toEqual([alarm, bell]);
});

it("sets the ids of new cards after a lost reply, but not the ids of a colleague's devices", () => {
  const sent = (one: CheckPointDevice, changes = {}) => ({ ...one, ...changes, sentAs: one });
  // Both sent cards match on the values they were sent with, so they take 11 and 12 in turn,
  // although the second now has 5 pieces. The last card was not sent and stays without an id, even
  // though 13 looks the same.
  const cards = [card(3, '警铃'), sent(card('', '警铃')), sent(card('', '警铃'), { num: 5 }), card('', '手报')];
  const stored = [card(3, '警铃'), card(11, '警铃'), card(12, '警铃'), card(13, '手报')];
  const before = [card(3, '警铃')];
  adoptIds(cards, stored, before);
  expect(cards.map(({ id, num }) => [id, num])).toEqual([
    [3, 1],
    [11, 1],
    [12, 5],
    ['', 1],
  ]);
  // adoptIds has added 11 and 12 to `before` as they were sent. The 5 pieces of 12 therefore count
  // as the user's change, and 13 as a device that somebody else has added.
  const merged = mergeChanges({ cards: before }, { cards }, { cards: stored });
  expect(merged.cards.map(({ id, num }) => [id, num])).toEqual([
    [3, 1],
    [11, 1],
    [12, 5],
    ['', 1],
    [13, 1],
  ]);
});
