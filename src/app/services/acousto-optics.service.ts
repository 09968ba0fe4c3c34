import { Injectable } from '@angular/core';
import { AlarmEvent, EventQuery, HandlingQuery, HandlingRecord, HandlingSubmission } from './alarm-event';
import { BackendService } from './request/backend.service';
import { page, reply } from './request/readers';

/** An event of an acousto-optic alarm. */
export interface LinkageEvent extends AlarmEvent {
  linkageDeviceId: number;
  faultDeviceName?: string;
  sensorId?: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

/** Alarms that sound and flash when a device linked to them reports something. */
@Injectable({ providedIn: 'root' })
export class AcoustoOpticsService extends BackendService {
  readonly eventItemsData = this.operation(
    'baseUrl6',
    '/linkage/event/findLinkageEventList/{projectId}',
    page<LinkageEvent, EventQuery>(),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/linkage/event/handle/findLinkageEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
  );
  readonly saveEventHandle = this.operation(
    'baseUrl6',
    '/linkage/event/handle/saveLinkageEventHandle/{projectId}',
    reply<HandlingSubmission>(),
    { once: true },
  );
}
