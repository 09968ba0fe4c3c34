/*
 * Sends requests with project 5 selected and compares the path and body of each. The project id
 * can be in the path, in the body or in both, depending on the operation.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { DeviceService } from './device.service';
import { SignedInState } from './session/signed-in-state';

it('names the current project where the registry expects it, and there alone', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  TestBed.inject(SignedInState).set('projectId', '5');
  const service = TestBed.inject(DeviceService);
  const sent = (call: Observable<unknown>) => {
    call.subscribe();
    const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
    // Drops the first four pieces of the split URL, which leaves the path of the operation. The
    // JSON round trip removes undefined fields, as sending would.
    return [request.url.split('/').slice(4).join('/'), JSON.parse(JSON.stringify(request.body))];
  };
  // The point brings project 9, but the body is built with the current project last, so 5 wins.
  expect(sent(service.modifyCheckPoint({ id: 1, projectId: 9 }))).toEqual([
    'check/point/modifyCheckPoint/5',
    { projectId: 5, id: 1 },
  ]);
  expect(sent(service.findCheckPoint())).toEqual(['check/point/findCheckPointAndDeviceReport/5', { projectId: 5 }]);
  expect(sent(service.findProjectStatistics())).toEqual(['project/findProjectStatistics/', { id: 5 }]);
  // The body has no `projectId` here, because the operation turns it off with `inProject: false`.
  expect(sent(service.findDeviceList({ checkPointId: 2 }))).toEqual(['device/findDeviceList/5', { checkPointId: 2 }]);
  const tasks = { projectId: 5, checkPointQrNo: 'A1' };
  expect(sent(service.findDeviceTasks('A1'))).toEqual(['task/findScanQrNoCheckTaskList', tasks]);
});
