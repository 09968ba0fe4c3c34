/*
 * Checks the address and the body of the requests that the services build, before an interceptor
 * encodes them. Each row of the table holds an expected address, an expected body and a call that
 * makes the request. The test stores a project id in the shared `SignedInState`, runs the call,
 * and takes the request from the testing backend without answering it. The rows record where the
 * project id goes: into the address, into the body, or into both.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { RegisteredPoint } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { DutyRecordService } from '@app/services/duty-record.service';
import { InspectionService } from '@app/services/inspection.service';
import { MessageService } from '@app/services/message.service';
import { PhotoService } from '@app/services/photo/photo.service';
import { PlanService } from '@app/services/plan.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CheckPointRecord } from '@app/services/task';
import { TaskService } from '@app/services/task.service';

/**
 * Takes a lookup instead of a service, because the table is built before the test bed is
 * configured. The service is created only when the test runs the call.
 */
type Ask = (the: <S>(service: Type<S>) => S) => Observable<unknown>;

const current = { projectId: 5 };
/**
 * The expected bodies show what is left of these two fields: the task list sends both, the check
 * records only `pageIndex`, and the duty records neither.
 */
const first = { pageIndex: 1, pageSize: 15 };
const month = { startTime: '2024-05', endTime: '2024-05', dateType: 'month' } as const;
const search = { startDate: '', endDate: '', checkerName: '', checkPointName: '', buildingIds: [], buildingFloorIds: [] };
const open = { checkResults: [1], checkTypes: [] };
/** A record from a project that is no longer the current one, with an undefined field. */
const record = { taskId: 3, checkPointId: 4, projectId: 9, checkRecords: [{ memo: undefined }] } as unknown as CheckPointRecord;
/**
 * The project id 9 differs from the current 5. The row for this point expects 5, so the current
 * project wins, while the record above keeps its own 9 in the address.
 */
const foreignPoint = { id: 1, projectId: 9, imgUrl: undefined } as unknown as RegisteredPoint;

it.each<[address: string, body: object, ask: Ask]>([
  ['device/check/point/findCheckPointAndDeviceReport/5', current, (the) => the(DeviceService).findCheckPoint()],
  ['project/project/findProjectStatistics/', { id: 5 }, (the) => the(DeviceService).findProjectStatistics()],
  ['device/device/findDeviceList/5', { checkPointId: 2 }, (the) => the(DeviceService).findDeviceList({ checkPointId: 2 })],
  [
    'device/device/findDeviceList/5',
    { ...current, checkPointId: 2 },
    (the) => the(DeviceService).getFindDeviceList({ checkPointId: 2 }),
  ],
  [
    'task/task/findScanQrNoCheckTaskList',
    { ...current, checkPointQrNo: 'A1' },
    (the) => the(DeviceService).findDeviceTasks('A1'),
  ],
  [
    'device/check/point/modifyCheckPoint/5',
    { ...current, id: 1, imgUrl: null },
    (the) => the(DeviceService).modifyCheckPoint(foreignPoint),
  ],
  ['project/project/findById/5', { id: 9 }, (the) => the(MessageService).getProjectDetail({ id: 9 })],
  [
    'task/task/point/layout/findAppTaskPointPositionList/5',
    { floorId: 7, taskId: 3 },
    (the) => the(PlanService).loadPoints(7, 3),
  ],
  ['task/task/findTaskLocation/5', { id: 3, ...first }, (the) => the(TaskService).getDeviceList({ id: 3, ...first })],
  [
    'task/checkRecord/saveCheckRecord/9',
    { ...record, checkRecords: [{ memo: null }] },
    (the) => the(TaskService).saveCheckRecord(record),
  ],
  [
    'task/checkRecord/findTaskCheckPointCheckRecord/5',
    { checkPointId: 4 },
    (the) => the(TaskService).loadPatroRecord({ checkPointId: 4 }),
  ],
  [
    'task/checkRecord/findCheckRecordList/5',
    { ...current, ...search, ...open, pageIndex: 1 },
    (the) => the(InspectionService).findCheckRecordList({ ...search, ...open, ...first }),
  ],
  [
    'report/report/dutyRecord/findByDutyRecordList/5',
    { ...current, ...month },
    (the) => the(DutyRecordService).loadTableData({ ...month, ...first }),
  ],
])('%s receives %j', (address, body, ask) => {
  // No interceptors are registered, so `request.body` is still the plain object and not the text
  // `json=...`.
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), { provide: PhotoService, useValue: {} }],
  });
  // Stored as text, although the bodies expect the number 5. It must be set before the call, whose
  // address or body contains it.
  TestBed.inject(SignedInState).set('projectId', '5');
  // `HttpClient` sends nothing until somebody subscribes.
  ask((service) => TestBed.inject(service)).subscribe();
  // Accepts whatever was sent, but fails if the call made no request or more than one.
  const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
  expect(request.url.split('/').slice(3).join('/')).toBe(address);
  // The round trip drops undefined fields, as sending would. An undefined `memo` or `imgUrl` would
  // therefore not match the null that is expected.
  expect(JSON.parse(JSON.stringify(request.body))).toEqual(body);
});
