import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { KindName } from '@app/kinds';
import { DeviceKind, KindHandling } from '@app/kinds/device-kind';
import { earlyWarning } from '@app/kinds/early-warning';
import { fireAlarm } from '@app/kinds/fire-alarm';
import { fireEye } from '@app/kinds/fire-eye';
import { hydrant } from '@app/kinds/hydrant';
import { immersion } from '@app/kinds/immersion';
import { smoke } from '@app/kinds/smoke';
import { waterGauge } from '@app/kinds/water-gauge';
import { AcoustoOpticsService, LinkageEvent } from '@app/services/acousto-optics.service';
import { AlarmEvent, HandlingQuery, HandlingRecord, ExceptionHandlingSubmission } from '@app/services/alarm-event';
import { EarlyWarnService, FireAlarmEvent, VesaEvent } from '@app/services/early-warn.service';
import { FireEyeEvent, FireEyeService } from '@app/services/fire-eye.service';
import { Operation } from '@app/services/request/backend.service';
import { PageReply } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { SmokeAlarmEvent, SmokeDetectorService } from '@app/services/smoke-detector.service';
import { formatDate } from '@app/services/utilities';
import { WaterAlarmEvent, WatergageService } from '@app/services/watergage.service';

export type Fact = [label: string, value: string | number | undefined];

/** How events of one kind are loaded, shown and handled. */
export interface HandlingKind<E extends AlarmEvent = AlarmEvent> extends KindHandling {
  findEvent: (id: number) => Observable<PageReply<E>>;
  findRecords: Operation<HandlingQuery, PageReply<HandlingRecord>>;
  /** Returns the request fields that select the records of a device, in addition to the event. */
  recordsOf: (device: { deviceId: number; ownId: number; deviceType?: number }) => Partial<HandlingQuery>;
  /** Returns the device type that belongs to the records of an event, if it differs from the code of the kind. */
  recordType?: (event: E) => number;
  /** Adds the ids of the sensors to the submission, and sends it. `single` is undefined if the user selected events in a list. */
  save: (submission: ExceptionHandlingSubmission, events: E[], single?: E) => Observable<ReplyEnvelope>;
  /** Returns lines that describe the device. */
  facts: (event: E) => Fact[];
  place?: (event: E) => string | undefined;
}

interface Place {
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

const placeOf = ({ buildingName, floorName, pointLocation }: Place) =>
  [buildingName, floorName, pointLocation].filter(Boolean).join('');

/** Returns a period until today. Requests for a single event need one, too, so `startTime` must be before all events. */
const since = (startTime: string) => ({ startTime, endTime: formatDate(new Date()) });

const valueLabel = ({ eventType, deviceType }: WaterAlarmEvent) =>
  ({ 1: deviceType === 13 ? '液位' : '压力', 2: '值', 3: '电量' })[eventType ?? 0] ?? '';

@Injectable({ providedIn: 'root' })
export class HandlingKinds {
  /** Events that the user selected in a list, to handle them together. */
  deviceArr: AlarmEvent[] = [];

  private readonly watergageService = inject(WatergageService);
  private readonly smokeDetectorService = inject(SmokeDetectorService);
  private readonly earlyWarnService = inject(EarlyWarnService);
  private readonly acoustoOpticsService = inject(AcoustoOpticsService);
  private readonly fireEyeService = inject(FireEyeService);

  /** All kinds except electrical-fire monitors, whose events are handled on a different screen. */
  private readonly kinds: Record<Exclude<KindName, 'electricalFire'>, HandlingKind> = {
    waterGauge: this.water(waterGauge, ({ eventType }) => eventType !== 4),
    immersion: this.water(immersion, ({ eventType }) => eventType === 3, { deviceTypes: [3] }),
    hydrant: this.water(hydrant, ({ eventType }) => [1, 2, 3].includes(eventType!), { deviceType: 8 }),
    smoke: this.kind<SmokeAlarmEvent>(smoke, {
      findEvent: (id) => this.smokeDetectorService.getAlarmEvents({ id, deviceTypes: smoke.deviceTypes }),
      findRecords: this.smokeDetectorService.loadEventDetail,
      save: (submission, events, single) => {
        const smokeDeviceIds = events.map(({ smokeDeviceId }) => smokeDeviceId);
        return this.smokeDetectorService.saveSmokeEventHandle({ ...submission, smokeDeviceIds, deviceType: single?.deviceType });
      },
      facts: ({ deviceName = '', sensorId }) => [[deviceName, sensorId]],
      place: placeOf,
    }),
    fireAlarm: this.kind<FireAlarmEvent>(fireAlarm, {
      findEvent: (id) => this.earlyWarnService.findFireChart({ id, ...since('2000-01-01') }),
      findRecords: this.earlyWarnService.loadEventDetail,
      save: (submission, events) => {
        const fireAlarmDeviceIds = events.map(({ fireAlarmDeviceId }) => fireAlarmDeviceId);
        return this.earlyWarnService.saveEventHandle({ ...submission, fireAlarmDeviceIds });
      },
      facts: ({ transDeviceName, alarmDeviceName }) => [
        ['报警主机', transDeviceName],
        ['报警设备', alarmDeviceName],
      ],
      place: ({ alarmPosition }) => alarmPosition,
    }),
    earlyWarning: this.kind<VesaEvent>(earlyWarning, {
      findEvent: (id) => this.earlyWarnService.findEventListApp({ id, ...since('2010-01-01') }),
      findRecords: this.earlyWarnService.loadEarlyEventDetail,
      save: (submission, events) => {
        const vesaDeviceIds = events.map(({ vesaDeviceId }) => vesaDeviceId);
        return this.earlyWarnService.saveEarlyEventHandle({ ...submission, vesaDeviceIds });
      },
      facts: ({ sensorName, loopName = '', detector = '', detectorType }) => [
        ['报警主机', sensorName],
        ['回路/探测器/类型', `${loopName}/${detector}/${detectorType || '-'}`],
      ],
      place: ({ alarmPositionDesc }) => alarmPositionDesc,
    }),
    acoustoOptic: this.kind<LinkageEvent>(acoustoOptic, {
      findEvent: (id) => this.acoustoOpticsService.eventItemsData({ id, ...since('2010-01-01') }),
      findRecords: this.acoustoOpticsService.loadEventDetail,
      save: (submission, events) => {
        const linkageDeviceIds = events.map(({ linkageDeviceId }) => linkageDeviceId);
        return this.acoustoOpticsService.saveEventHandle({ ...submission, linkageDeviceIds });
      },
      facts: ({ faultDeviceName, sensorId }) => [
        ['设备名称', faultDeviceName],
        ['传感器ID', sensorId],
      ],
      place: placeOf,
    }),
    fireEye: this.kind<FireEyeEvent>(fireEye, {
      // The backend requires a page for cameras, even when loading a single event.
      findEvent: (id) => this.fireEyeService.fireeyeEventListData({ id, pageIndex: 1, pageSize: 15 }),
      findRecords: this.fireEyeService.getFireeyeRecordQueryData,
      recordsOf: () => ({ deviceType: 6 }),
      save: (submission, events) => {
        const fireEyeDeviceIds = events.map(({ fireEyeDeviceId }) => fireEyeDeviceId);
        return this.fireEyeService.fireeyeExceptionHandData({ ...submission, fireEyeDeviceIds, deviceType: 6 });
      },
      facts: ({ videoName, channelNo, videoLocation }) => [
        ['摄像机名称', videoName],
        ['通道号', channelNo],
        ['摄像机监控范围', videoLocation || '/'],
      ],
    }),
  };
  private readonly all = Object.values(this.kinds);

  /** Finds a kind by its code. For gauges, `code` may also be a device type. */
  of(code: number): HandlingKind | undefined {
    const wanted = waterGauge.deviceTypes.includes(code) ? waterGauge.handling.code : code;
    return this.all.find((kind) => kind.code === wanted);
  }

  /** Finds a kind by the path of the screen that handles its events. */
  ofPage(page: string | undefined): HandlingKind {
    return this.all.find((kind) => kind.page === page)!;
  }

  private kind<E extends AlarmEvent>(
    { handling }: DeviceKind,
    ways: Omit<HandlingKind<E>, keyof KindHandling | 'recordsOf'> & Partial<Pick<HandlingKind<E>, 'recordsOf'>>,
  ): HandlingKind {
    const recordsOf: HandlingKind['recordsOf'] = ({ deviceId, ownId }) => ({ deviceId, [handling.ownId]: ownId });
    return { ...handling, recordsOf, ...ways } as unknown as HandlingKind;
  }

  /** Creates the `HandlingKind` of gauges, immersion sensors or hydrants, which share the water service of the backend. */
  private water(
    kind: DeviceKind,
    tellsValue: (event: WaterAlarmEvent) => boolean,
    deviceKind?: Pick<HandlingQuery, 'deviceType' | 'deviceTypes'>,
  ): HandlingKind {
    return this.kind<WaterAlarmEvent>(kind, {
      findEvent: (id) => this.watergageService.getAlarmEvents({ id, deviceTypes: kind.deviceTypes }),
      findRecords: this.watergageService.loadEventDetail,
      recordsOf: ({ deviceId, deviceType }) => ({ deviceId, ...(deviceType ? { deviceType } : deviceKind) }),
      recordType: ({ deviceType }) => deviceType,
      save: (submission, events) => {
        const waterIds = events.map(({ waterId }) => waterId);
        return this.watergageService.saveWaterEventHandle({ ...submission, waterIds, deviceType: kind.handling.code });
      },
      facts: (event) => [
        [event.deviceSysName ?? '', event.sensorNoDesc || event.sensorNo],
        ...(tellsValue(event) ? [[valueLabel(event), event.presentValueDesc] as Fact] : []),
      ],
      place: ({ pointLocationDesc }) => pointLocationDesc,
    });
  }
}
