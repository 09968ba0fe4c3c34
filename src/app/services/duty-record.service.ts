import { Injectable } from '@angular/core';
import { DutyChart, DutyForm, DutyRecord, FaultLevelSettings, Months } from './duty-record';
import { BackendService } from './request/backend.service';
import { page, record, reply } from './request/readers';
import { ObjectReply } from './request/reply-envelope';

/** Requests for the daily records of a project's control room, and for their star ratings. */
@Injectable({ providedIn: 'root' })
export class DutyRecordService extends BackendService {
  readonly loadTableData = this.operation(
    'baseUrl7',
    '/report/dutyRecord/findByDutyRecordList/{projectId}',
    page<DutyRecord, Months & { dateType: 'month' }, { permission?: boolean }>('object.list'),
    { body: ({ startTime, endTime, dateType }) => ({ startTime, endTime, dateType }) },
  );
  /** Loads the current record. */
  readonly getInfoData = this.operation(
    'baseUrl7',
    '/report/dutyRecord/findByDutyRecord/{projectId}',
    record<DutyRecord, void>('obj'),
  );
  readonly getDetailstData = this.operation(
    'baseUrl7',
    '/report/dutyRecord/findByDutyRecord/{projectId}',
    record<DutyRecord, { id: number }>('obj'),
  );
  readonly addRecordData = this.order<DutyForm>('baseUrl7', '/report/dutyRecord/save/{projectId}');
  readonly getEchartData = this.operation(
    'baseUrl7',
    '/report/dutyRecord/findByDataChart/{projectId}',
    record<DutyChart, Months>(),
  );
  readonly getlevelData = this.operation(
    'baseUrl7',
    '/report/faultLevel/findByFaultLevel/{projectId}',
    record<FaultLevelSettings, void>('obj'),
  );
  readonly SavePreservation = this.order<FaultLevelSettings>('baseUrl7', '/report/faultLevel/save/{projectId}');
  /** Loads the user's permissions in the project. */
  readonly persionItemsData = this.operation(
    'baseUrl2',
    '/project/orgUser/findByOrgUserProjectPermission',
    reply<void, ObjectReply<string[]>>(),
    { inProject: true, failed: 'throw' },
  );
}
