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
  RepairOrders,
  RepairResult,
  RepairStep,
  ReportedDevice,
  manageRepairs,
} from './fault-repair';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { Missing, Paging, isMissing, list, page, record } from './request/readers';
import { CheckItemTemplate } from './task';

const orderList = '/faultRepairRecord/findFaultRepairRecordList/{projectId}';
const orderPage = page<FaultRepairRecord, FaultQuery, FaultCounts>('object.listObj');

/** Requests for fault reports and repair orders. */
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
  /** Errors are thrown, because the caller must check whether the report was saved. */
  readonly saveFaultRepairRecord = this.order<FaultReport>('baseUrl5', '/faultRepairRecord/saveFaultRepairRecord/{projectId}', {
    failed: 'throw',
  });
  readonly updateFaultProgress = this.order<RepairStep & RepairOrders>(
    'baseUrl5',
    '/faultRepairRecord/updateFaultProgress/{projectId}',
  );
  /** Saves an unfinished repair. */
  readonly updateFaultRepair = this.order<RepairResult & RepairOrders>(
    'baseUrl5',
    '/faultRepairRecord/updateFaultRepair/{projectId}',
  );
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
  /** Errors are thrown, because the caller may have a copy on the phone. */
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

  /**
   * Whether one of these repair orders has moved from one status to the other, and none is left. The backend skips
   * orders that a colleague has already changed.
   */
  haveMoved(ids: string[], from: FaultOrderStatus, to: FaultOrderStatus): Observable<boolean | Missing> {
    const findStatus = (id: string) =>
      this.commonService.holds(manageRepairs).pipe(
        defaultIfEmpty(false),
        switchMap((permissionAll) => this.findFaultProgress({ id: Number(id), permissionAll })),
        map((found) => (isMissing(found) ? found : Number(found?.faultRepairRecord?.workOrderStatus))),
      );
    return forkJoin(ids.map(findStatus)).pipe(
      map((found) => found.find(isMissing) ?? (found.includes(to) && !found.includes(from))),
    );
  }

  /** Returns for each device whether the backend does not have it. Rejects if the request fails. */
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
 * Compares the photos, whose URLs are unique. Without photos, closed orders are ignored, because the same fault may
 * occur again after its repair.
 */
function isOrderOf({ imageUrls = [], ...order }: FaultRepairRecord, device: ReportedDevice): boolean {
  if (order.deviceQrNo !== device.deviceQrNo) return false;
  if (device.imageUrl) return imageUrls.some((address) => device.imageUrl.split(';').includes(address));
  const isOpen = order.workOrderStatus < FaultOrderStatus.Done;
  return isOpen && order.faultLocation === device.faultLocation && order.faultDescription === device.faultDescription;
}
