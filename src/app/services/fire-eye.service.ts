import { Injectable } from '@angular/core';
import { AlarmEvent, EventQuery, HandlingQuery, HandlingRecord, HandlingSubmission } from './alarm-event';
import { BackendService } from './request/backend.service';
import { page, reply } from './request/readers';

/** An event that a camera saw. */
export interface FireEyeEvent extends AlarmEvent {
  fireEyeDeviceId: number;
  videoName?: string;
  channelNo?: string | number;
  videoLocation?: string;
}

/** Cameras that look for flames and smoke. */
@Injectable({ providedIn: 'root' })
export class FireEyeService extends BackendService {
  readonly fireeyeEventListData = this.operation(
    'baseUrl6',
    '/fireEyeEvent/findFireEyeEventList/{projectId}',
    page<FireEyeEvent, EventQuery>(),
  );
  readonly getFireeyeRecordQueryData = this.operation(
    'baseUrl6',
    '/fire/eye/handle/findFireEyeEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
  );
  readonly fireeyeExceptionHandData = this.operation(
    'baseUrl6',
    '/fire/eye/handle/saveFireEyeEventHandle/{projectId}',
    reply<HandlingSubmission>(),
    { once: true },
  );
}
