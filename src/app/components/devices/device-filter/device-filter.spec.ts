/*
 * Tests DeviceFilter against a fake SystemService. Its replies arrive synchronously by default, so
 * a selection and the requests that follow from it are finished when choose() returns. Tests about
 * late or failed responses replace a single reply with a Subject, to decide when it arrives.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, defer, of } from 'rxjs';
import { Missing } from '@app/services/request/readers';
import { Device, SystemService } from '@app/services/system.service';
import { DeviceFilter, filteredKinds } from './device-filter';

describe('DeviceFilter', () => {
  // Two points share a name and one name is unique, which covers both branches of the selection by
  // name.
  const points = [
    { id: 1, pointName: '泵房', qrNo: 'A1' },
    { id: 2, pointName: '泵房', qrNo: 'A2' },
    { id: 3, pointName: '机房', qrNo: 'A3' },
  ];
  // Floors are derived from the building: 7 gives floor 70 with the text 7楼1层, and no building
  // gives no floors.
  const system = {
    loadBuildings: vi.fn(() =>
      of([
        { id: 7, buildingName: 'A座' },
        { id: 8, buildingName: 'B座' },
      ]),
    ),
    loadFloors: vi.fn((id?: number) => of(id ? [{ id: id * 10, floorName: `${id}楼1层` }] : [])),
    findCheckPointList: vi.fn(() => of(points)),
    findDeviceTypeByCheckPoint: vi.fn(() => of([{ id: 5, deviceSysName: '水压表' }])),
    loadWatergageDevices: vi.fn((): Observable<Device[]> => of([])),
  };

  // The filter calls inject() while it is constructed, so it needs an injection context.
  // Constructing it must not send a request; open() does.
  function make(deviceTypes: number[]): DeviceFilter {
    TestBed.configureTestingModule({ providers: [{ provide: SystemService, useValue: system }] });
    const filter = TestBed.runInInjectionContext(() => new DeviceFilter(filteredKinds({ deviceTypes })));
    expect(system.findCheckPointList).not.toHaveBeenCalled();
    filter.open();
    return filter;
  }

  // The mocks are shared, so calls recorded by one test would make the check in make() fail in the
  // next.
  beforeEach(() => vi.clearAllMocks());

  it('selects the check point if its name is unique, and otherwise lets the user select its ID', () => {
    const filter = make([3]);
    expect(filter.point.options.map(({ text }) => text)).toEqual(['泵房', '机房']);
    filter.choose(filter.point, '机房');
    expect(filter.query).toEqual({ pointName: '机房', checkPointId: 3 });
    expect(filter.summary).toEqual(['机房', 'A3']);
    // The ID selected before is cleared because its field is below the name. Two points match now,
    // so none is preselected and checkPointId disappears from the query.
    filter.choose(filter.point, '泵房');
    expect(filter.query).toEqual({ pointName: '泵房' });
    expect(filter.pointId.options.map(({ text }) => text)).toEqual(['A1', 'A2']);
    expect(system.findDeviceTypeByCheckPoint).toHaveBeenLastCalledWith(
      expect.objectContaining({ deviceType: 3, pointName: '泵房' }),
    );
  });

  it('clears the dependent fields when another building is selected, and shows the texts of the others', () => {
    const filter = make([2, 13, 14]);
    filter.choose(filter.building, 7);
    filter.choose(filter.floor, 70);
    filter.choose(filter.point, '机房');
    filter.choose(filter.type, 5);
    expect(filter.query).toEqual({ buildingId: 7, buildingFloorId: 70, pointName: '机房', checkPointId: 3, deviceTypeId: 5 });
    expect(filter.summary).toEqual(['A座', '7楼1层', '机房', 'A3', '水压表']);
    filter.choose(filter.building, 8);
    expect(filter.query).toEqual({ buildingId: 8 });
    expect(filter.summary).toEqual(['B座']);
    expect(system.findCheckPointList).toHaveBeenLastCalledWith({ deviceTypes: [2, 13, 14], buildingId: 8 });
    filter.reset();
    expect([filter.query, filter.summary]).toEqual([{}, []]);
  });

  it('ignores options that arrive after another selection', () => {
    const filter = make([3]);
    const [first, second] = [new Subject<Device[]>(), new Subject<Device[]>()];
    system.loadWatergageDevices.mockReturnValueOnce(first).mockReturnValueOnce(second);
    filter.choose(filter.type, 5);
    // The second selection unsubscribes from the first request, so the response sent last below
    // has no effect.
    filter.choose(filter.type, 6);
    second.next([{ id: 2, qrNo: 'new', deviceSysName: '' }]);
    first.next([{ id: 1, qrNo: 'old', deviceSysName: '' }]);
    expect(filter.device.options).toEqual([{ id: 2, text: 'new' }]);
  });

  it('clears the floors while those of another building load, and loads them again after an error', () => {
    const filter = make([3]);
    filter.choose(filter.building, 7);
    const late = new Subject<{ id: number; floorName: string }[]>();
    const replies = [late, of([{ id: 80, floorName: '1层' }])];
    // defer() takes the next reply at each subscription. The retry subscribes to the same
    // observable again and thus gets the second reply.
    system.loadFloors.mockReturnValueOnce(defer(() => replies.shift()!));
    filter.choose(filter.building, 8);
    expect([filter.floor.isLoading, filter.floor.options]).toEqual([true, []]);
    late.next(new Missing());
    // Buildings and check points are already there, so only the failed floors are requested again.
    filter.open();
    expect(filter.floor.options).toEqual([{ id: 80, text: '1层' }]);
  });
});
