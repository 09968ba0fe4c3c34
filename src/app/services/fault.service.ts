import { Injectable, inject } from '@angular/core';
import { Observable, defaultIfEmpty, firstValueFrom, forkJoin, map, switchMap } from 'rxjs';
import { CommonService } from './common.service';
import {
  DeviceFilter,
  FaultCounts,
  FaultDevice,
  FaultOrderStatus,
  FaultPoint,
  FaultQuery,
  FaultRepairRecord,
  FaultReport,
  PointFilter,
  Repair,
  RepairDetails,
  RepairOrders,
  RepairResult,
  RepairStep,
  ReportedDevice,
  manageRepairs,
} from './fault-repair';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { Missing, Paging, list, page, record } from './request/readers';
import { undefinedToNulls } from './request/reply-envelope';
import { CheckItemTemplate } from './task';

const orderList = '/faultRepairRecord/findFaultRepairRecordList/{projectId}';
const orderDetails = '/faultRepairRecord/findFaultProgress/{projectId}';
const orderPage = page<FaultRepairRecord, FaultQuery, FaultCounts>('object.listObj');

interface DetailsQuery {
  id: number;
  permissionAll: boolean;
  /** Only for the URL. By default, the current project. */
  projectId?: number | '';
}

const details = record<RepairDetails, DetailsQuery>('object');
const detailsOptions = { body: ({ id, permissionAll }: DetailsQuery) => ({ id, permissionAll }), inProject: false };

/** Requests for fault reports and repair orders. */
@Injectable({ providedIn: 'root' })
export class FaultService extends BackendService {
  private readonly commonService = inject(CommonService);
  readonly findFaultList = this.operation('baseUrl5', orderList, orderPage);
  private readonly askOrders = this.operation('baseUrl5', orderList, orderPage, { failed: 'throw' });
  readonly findFaultProgress = this.operation('baseUrl5', orderDetails, details, detailsOptions);
  private readonly askProgress = this.operation('baseUrl5', orderDetails, details, { ...detailsOptions, failed: 'throw' });
  /** Errors are thrown, because the caller must check whether the report was saved. */
  readonly saveFaultRepairRecord = this.order<FaultReport>('baseUrl5', '/faultRepairRecord/saveFaultRepairRecord/{projectId}', {
    body: undefinedToNulls,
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
   * Whether the user has moved one of these repair orders from one status to the other, and none is left. The backend
   * skips orders that a colleague has already changed, perhaps with the same step. So the latest step must have the user's
   * name and text.
   */
  haveMoved(ids: string[], from: FaultOrderStatus, to: FaultOrderStatus, text: string): Observable<boolean | Missing> {
    const { userName } = this.state.user;
    return this.commonService.holds(manageRepairs).pipe(
      defaultIfEmpty(false),
      switchMap((permissionAll) => forkJoin(ids.map((id) => this.askProgress({ id: Number(id), permissionAll })))),
      map((found) => {
        const orders = found.map((order) => ({
          status: Number(order?.faultRepairRecord?.workOrderStatus),
          ...order?.repairProgressList?.[0],
        }));
        if (orders.some(({ status }) => status === from)) return false;
        const own = orders.filter(({ status, createUserName }) => status === to && createUserName && createUserName === userName);
        if (own.some(({ content = '' }) => content.includes(text.trim()))) return true;
        return Missing.gone(`工单已由${orders[0].createUserName || '他人'}处理，填写的内容仍保留`);
      }),
    );
  }

  /** Returns for each device whether the backend does not have it. Rejects if the request fails. */
  async findMissing(
    { startDate, ...place }: { projectId: number | ''; checkPointQrNo: string; startDate: string },
    devices: ReportedDevice[],
  ): Promise<boolean[]> {
    const permissionAll = false;
    // Photos identify an order even if the phone has a wrong date. A period needs both ends.
    const period = devices.every(({ imageUrl }) => imageUrl) ? {} : { startDate, endDate: '2070-12-31' };
    const asked = { ...place, ...period, permissionAll, pageSize: 1000 };
    const listed = await Promise.all(
      ([1, 2] as const).map((optionState) =>
        firstValueFrom(readAllPages((pageIndex) => this.askOrders({ ...asked, optionState, pageIndex }))),
      ),
    );
    const similar = listed.flat().filter((order) => devices.some((device) => isSimilar(order, device)));
    // The photos and descriptions are only in the details.
    const orders = await Promise.all(similar.map(({ id }) => firstValueFrom(this.askProgress({ ...place, id, permissionAll }))));
    return devices.map((device) => !orders.some((order) => isOrderOf(order?.faultRepairRecord, device)));
  }
}

const isSimilar = (order: FaultRepairRecord, { deviceQrNo, faultLocation }: ReportedDevice): boolean =>
  order.deviceQrNo === deviceQrNo && order.faultLocation === faultLocation;

/**
 * Compares the photos, whose URLs are unique. Without photos, closed orders are ignored, because the same fault may
 * occur again after its repair.
 */
function isOrderOf(order: FaultRepairRecord | undefined, device: ReportedDevice): boolean {
  if (!order || !isSimilar(order, device)) return false;
  if (device.imageUrl) return !!order.imageUrls?.some((address) => device.imageUrl.split(';').includes(address));
  return order.workOrderStatus < FaultOrderStatus.Done && order.faultDescription === device.faultDescription;
}
