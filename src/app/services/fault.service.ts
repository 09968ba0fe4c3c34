import { Injectable, inject } from '@angular/core';
import { Observable, defaultIfEmpty, firstValueFrom, forkJoin, map, switchMap } from 'rxjs';
import { CommonService } from './common.service';
import {
  DeviceFilter,
  FaultCounts,
  FaultDevice,
  FaultOrderStatus,
  FaultPoint,
  FaultProgress,
  FaultQuery,
  FaultRepairRecord,
  FaultReport,
  PointFilter,
  Repair,
  ReportedDevice,
  manageRepairs,
} from './fault-repair';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { Missing, Paging, isMissing, list, page, record } from './request/readers';
import { CheckItemTemplate } from './task';

const orderList = '/faultRepairRecord/findFaultRepairRecordList/{projectId}';
const orderPage = page<FaultRepairRecord, FaultQuery, FaultCounts>('object.listObj');

/** What can be found wrong with devices, and how it is repaired. */
@Injectable({ providedIn: 'root' })
export class FaultService extends BackendService {
  private readonly commonService = inject(CommonService);
  readonly findFaultList = this.operation('baseUrl5', orderList, orderPage);
  private readonly askOrders = this.operation('baseUrl5', orderList, orderPage, { failed: 'throw' });
  readonly findFaultProgress = this.operation(
    'baseUrl5',
    '/faultRepairRecord/findFaultProgress/{projectId}',
    record<
      { faultRepairRecord?: FaultRepairRecord; repairProgressList?: FaultProgress[] },
      { id: number; permissionAll: boolean }
    >('object'),
    { inProject: false },
  );
  /** A failure is the caller's: the report may have arrived all the same. */
  readonly saveFaultRepairRecord = this.order<FaultReport>('baseUrl5', '/faultRepairRecord/saveFaultRepairRecord/{projectId}', {
    failed: 'throw',
  });
  /** Every step of a work order; its `buttonType` tells which. */
  readonly updateFaultProgress = this.order('baseUrl5', '/faultRepairRecord/updateFaultProgress/{projectId}');
  /** Keeps what was repaired so far. */
  readonly updateFaultRepair = this.order('baseUrl5', '/faultRepairRecord/updateFaultRepair/{projectId}');
  readonly findFaultRepairRecord = this.operation(
    'baseUrl5',
    '/faultRepairRecord/findFaultRepairRecord/{projectId}',
    record<Partial<Repair>, { id: string }>('obj'),
  );

  readonly findDeviceTypeList = this.operation(
    'baseUrl3',
    '/device/type/findDeviceTypeListByCheckPoint/',
    list<{ deviceName: string; deviceSysName: string }, Paging>(),
    { inProject: true },
  );
  readonly findDeviceSysNameList = this.operation(
    'baseUrl3',
    '/device/findDeviceList/{projectId}',
    page<FaultDevice, DeviceFilter>(),
  );
  readonly findPointNameList = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointList/{projectId}',
    page<FaultPoint, PointFilter>(),
  );
  /** Failures are the caller's: there may be copies on the phone. */
  readonly findDeviceList = this.operation('baseUrl3', '/device/findDeviceList/{projectId}', list<FaultDevice, DeviceFilter>(), {
    failed: 'throw',
  });
  readonly findCheckQrNoList = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointList/{projectId}',
    list<FaultPoint, PointFilter>(),
    { failed: 'throw' },
  );
  readonly findCheckItemList = this.operation(
    'baseUrl3',
    '/check/item/findCheckItemList/{projectId}',
    list<CheckItemTemplate, Paging & { deviceTypeId?: number }>(),
    { failed: 'throw' },
  );

  /** Whether all of these work orders have reached a state. */
  haveReached(status: FaultOrderStatus, ids: string[]): Observable<boolean | Missing> {
    const hasReached = (id: string) =>
      this.commonService.holds(manageRepairs).pipe(
        defaultIfEmpty(false),
        switchMap((permissionAll) => this.findFaultProgress({ id: Number(id), permissionAll })),
        map((found) => (isMissing(found) ? found : Number(found?.faultRepairRecord?.workOrderStatus) === status)),
      );
    return forkJoin(ids.map(hasReached)).pipe(map((found) => found.find(isMissing) ?? found.every(Boolean)));
  }

  /** Which of the reported devices the backend does not have. Fails when it does not say. */
  async findMissing(
    query: { projectId: number | ''; checkPointQrNo: string; startDate: string },
    devices: ReportedDevice[],
  ): Promise<boolean[]> {
    const orders = await Promise.all(
      ([1, 2] as const).map(async (optionState) => {
        const asked = { ...query, optionState, permissionAll: false, pageSize: 1000 };
        return firstValueFrom(readAllPages((pageIndex) => this.askOrders({ ...asked, pageIndex })));
      }),
    );
    return devices.map((device) => !orders.flat().some((order) => isOrderOf(order, device)));
  }
}

/**
 * Photos have addresses of their own. The same words may tell of the same fault once more, after its repair: better two reports than
 * none.
 */
function isOrderOf({ imageUrls = [], ...order }: FaultRepairRecord, device: ReportedDevice): boolean {
  if (order.deviceQrNo !== device.deviceQrNo) return false;
  if (device.imageUrl) return imageUrls.some((address) => device.imageUrl.split(';').includes(address));
  const isOpen = order.workOrderStatus < FaultOrderStatus.Done;
  return isOpen && order.faultLocation === device.faultLocation && order.faultDescription === device.faultDescription;
}
