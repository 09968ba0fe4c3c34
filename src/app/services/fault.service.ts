import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  DeviceFilter,
  FaultCounts,
  FaultDevice,
  FaultPoint,
  FaultProgress,
  FaultQuery,
  FaultRepairRecord,
  FaultReport,
  PointFilter,
  RepairData,
  ReportedDevice,
} from './fault-repair';
import { BackendService } from './request/backend.service';
import { Paging, list, page, reply } from './request/readers';
import { ObjReply, ObjectReply } from './request/reply-envelope';
import { CheckItemTemplate } from './task';

/** What can be found wrong with devices, and how it is repaired. */
@Injectable({ providedIn: 'root' })
export class FaultService extends BackendService {
  readonly findFaultList = this.operation(
    'baseUrl5',
    '/faultRepairRecord/findFaultRepairRecordList/{projectId}',
    page<FaultRepairRecord, FaultQuery, FaultCounts>('object.listObj'),
  );
  readonly findFaultProgress = this.operation(
    'baseUrl5',
    '/faultRepairRecord/findFaultProgress/{projectId}',
    reply<
      { id: number; permissionAll: boolean },
      ObjectReply<{ faultRepairRecord: FaultRepairRecord; repairProgressList?: FaultProgress[] }>
    >(),
    { inProject: false },
  );
  /** A failure is the caller's: the report may have arrived all the same. */
  readonly saveFaultRepairRecord = this.operation(
    'baseUrl5',
    '/faultRepairRecord/saveFaultRepairRecord/{projectId}',
    reply<FaultReport>(),
    { once: true, failed: 'throw' },
  );
  /** Every step of a work order; its `buttonType` tells which. */
  readonly updateFaultProgress = this.operation('baseUrl5', '/faultRepairRecord/updateFaultProgress/{projectId}', reply(), {
    once: true,
  });
  /** Keeps what was repaired so far. */
  readonly updateFaultRepair = this.operation('baseUrl5', '/faultRepairRecord/updateFaultRepair/{projectId}', reply());
  readonly findFaultRepairRecord = this.operation(
    'baseUrl5',
    '/faultRepairRecord/findFaultRepairRecord/{projectId}',
    reply<{ id: string }, ObjReply<Partial<RepairData> & { afterImageUrls?: string[] }>>(),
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

  /** Those of the reported devices that the backend does not have. Fails when it does not say. */
  async findMissing({ checkPointQrNo, faultRepairRecordList }: FaultReport): Promise<ReportedDevice[]> {
    const query = { optionState: 1, permissionAll: false, checkPointQrNo, pageIndex: 1, pageSize: 0 } as const;
    const found = await firstValueFrom(this.findFaultList(query));
    if (typeof found === 'string') throw new Error('The backend does not say what it has');
    return faultRepairRecordList.filter((device) => !found.rows.some((order) => isOrderOf(order, device)));
  }
}

/** Photos have addresses of their own; without them the words tell. */
function isOrderOf({ imageUrls = [], ...order }: FaultRepairRecord, device: ReportedDevice): boolean {
  const fields = ['deviceQrNo', 'faultLocation', 'faultDescription'] as const;
  return imageUrls.join(';') === device.imageUrl && fields.every((field) => order[field] === device[field]);
}
