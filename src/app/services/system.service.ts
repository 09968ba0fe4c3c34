/*
 * Offers the lookups for buildings, floors, check points, devices and fault types, most of them as
 * fields built by `operation`. Methods are added where one request is not enough: they join the
 * pages of a long list, keep fault types for a short time in `faultCache`, or derive the feature
 * of a page view from the router's configuration. The private operations are reached through these
 * methods, which supply the paging, the cache key or the cleaned URL.
 */
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Observable, map, of, tap } from 'rxjs';
import { waterGauge } from '@app/kinds/water-gauge';
import { PhoneService } from '@app/platform/phone';
import { findAppByArea } from './app-catalogue';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { list, page, picked, reply } from './request/readers';
import { ListReply, ReplyEnvelope } from './request/reply-envelope';

/** The device types of the backend that are used in conditions. All types are in `kinds`. */
export enum DeviceType {
  default = 1,
  waterGage = 2,
  waterlogging = 3,
  hydrant = 8,
  waterTank = 13,
  bothWaterGage = 14,
  SmokeDetector = 19,
}

export interface Building {
  id: number;
  buildingName: string;
  /** Position in degrees. */
  lng?: number;
  lat?: number;
}

export interface Floor {
  id: number;
  floorName: string;
  /** Some lists have this field instead of `floorName`. */
  buildingFloorName?: string;
  /** False if there are no devices of the requested types. */
  iotStatus?: boolean;
}

export interface CheckPoint {
  id: number;
  pointName: string;
  qrNo: string;
  /** The following fields are missing in some lists. */
  buildingId?: number;
  buildingName?: string;
  buildingFloorId?: number;
  buildingFloorName?: string;
  pointLocation?: string;
}

export interface Device {
  id: number;
  qrNo: string;
  deviceSysName: string;
  pointQrNo?: string;
  deviceTypeId?: number;
  buildingId?: number;
  buildingFloorId?: number;
  buildingName?: string;
  buildingFloorName?: string;
  pointLocation?: string;
}

export interface SystemDeviceType {
  id: number;
  deviceSysName: string;
  /** Type of the matching sensors. The following fields are their default limits, in hundredths. */
  deviceType?: number;
  /**
   * For example, 250 stands for a limit of 2.5.
   */
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
  unit?: string;
}

export interface FaultType {
  id: number;
  faultType: string;
  deviceTypeId: number;
}

export interface PageView {
  /** 1 Android, 2 other. */
  clientType: 1 | 2;
  projectId: number | '';
  userId: number | undefined;
  pageUrl: string;
  pageType: number;
}

/** Filters for lists of devices. Fields without a value are left out. */
export type DeviceQuery = Partial<{
  projectId: number | '';
  pageIndex: number;
  pageSize: number;
  deviceType: number;
  deviceTypes: number[];
  buildingId: number;
  buildingFloorId: number;
  checkPointId: number;
  deviceTypeId: number;
  pointName: string;
  iotId: number;
}>;

const cacheTime = 10_000;
const otherPage = 999;
/** The URLs of these screens contain personal data, which must not be sent with page views. */
const privateScreens = /^(\/binding|\/modify-user)\b.*/;

/** Requests for buildings, floors, check points, devices and their types. */
@Injectable({ providedIn: 'root' })
export class SystemService extends BackendService {
  readonly loadBuildings = this.operation(
    'baseUrl2',
    '/project/building/findByProjectList/{projectId}',
    list<Building, void>('object.list'),
    {
      body: () => ({ pageIndex: 1, pageSize: 0 }),
    },
  );
  readonly loadFloors = this.operation('baseUrl2', '/project/building/findBuildingFloor/{projectId}', list<Floor, number>(), {
    body: (id) => ({ id }),
  });
  private readonly findPointPage = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointBoundIot/{projectId}',
    page<CheckPoint, DeviceQuery>(),
  );
  readonly loadWatergageDevices = this.operation(
    'baseUrl3',
    '/device/findDeviceListBoundIot/{projectId}',
    list<Device, DeviceQuery>(),
    {
      // The query comes last, so its fields replace the defaults. Without a `deviceType`, the
      // water gauge types are requested: `{ buildingId: 4 }` gets them added, `{ deviceType: 3 }`
      // does not, and a `deviceTypes` in the query takes their place.
      body: (query) => ({
        pageIndex: 1,
        pageSize: 0,
        ...(!query?.deviceType && { deviceTypes: waterGauge.deviceTypes }),
        ...query,
      }),
      always: true,
    },
  );
  readonly loadNotBoundPoint = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointNotBoundIot/{projectId}',
    list<CheckPoint, DeviceQuery>(),
  );
  readonly loadNotBoundDevices = this.operation(
    'baseUrl3',
    '/device/findDeviceListNotBoundIot/{projectId}',
    list<Device, DeviceQuery>(),
  );
  readonly loadDeviceType = this.operation(
    'baseUrl3',
    '/device/type/findDeviceTypeListByCheckPoint',
    list<SystemDeviceType, DeviceQuery>(),
    { inProject: true },
  );
  readonly findDeviceTypeByCheckPoint = this.operation(
    'baseUrl3',
    '/device/type/findDeviceTypeListByCheckPointBind',
    list<SystemDeviceType, DeviceQuery>(),
    { inProject: true },
  );
  private readonly findFloorsBoundIot = this.operation(
    'baseUrl3',
    '/check/point/findBuildingFloorBoundIot/{projectId}',
    list<Floor, { buildingId: number; deviceTypes: number[] }>('object'),
  );
  /**
   * An accepted reply without a list gives an empty array, whereas `undefined` stands for a reply
   * that was not accepted. `loadFaultType` needs the difference, because it stores the first and
   * not the second.
   */
  private readonly findFaultTypes = this.operation(
    'baseUrl3',
    '/fault/type/findDeviceFaultTypeList',
    picked<{ deviceTypeId?: number }, FaultType[] | undefined, ListReply<FaultType>>(({ listObj = [] }) => listObj, undefined),
    { failed: 'throw' },
  );
  private readonly postPageView = this.operation('baseUrl8', '/pageView/savePageView', reply<PageView>(), { failed: 'throw' });
  /**
   * Entries are overwritten but not removed, so an expired one stays until the same key is loaded
   * again. `lastRead` is the time at which the response arrived, in milliseconds.
   */
  private readonly faultCache = new Map<number | 'all', { lastRead: number; response: FaultType[] }>();
  private readonly router = inject(Router);
  private readonly phone = inject(PhoneService);

  filterLoadFloor(buildingId: number, deviceTypes: readonly number[]): Observable<Floor[]> {
    // Copied because the request type asks for a mutable array, while callers may pass a readonly
    // one.
    return this.findFloorsBoundIot({ buildingId, deviceTypes: [...deviceTypes] });
  }

  findCheckPointList(query: DeviceQuery = {}): Observable<CheckPoint[]> {
    // The fields of `query` come last and win. A `pageIndex` in it would therefore make each call
    // ask for the same page, so callers must leave it out.
    return readAllPages((pageIndex) => this.findPointPage({ pageIndex, pageSize: 1000, ...query }));
  }

  /** Loads the fault types of one device type, or of all. The response is cached for ten seconds. */
  loadFaultType(deviceTypeId?: number): Observable<FaultType[]> {
    // The cache is read when the method is called, not when the result is subscribed to. An empty
    // list is stored as well but does not count as cached here, so it is requested again each
    // time.
    const cached = this.loadFaultTypeByCache(deviceTypeId);
    if (cached.length) return of(cached);
    return this.findFaultTypes(deviceTypeId ? { deviceTypeId } : {}).pipe(
      tap((response) => response && this.faultCache.set(deviceTypeId || 'all', { lastRead: Date.now(), response })),
      map((response) => response ?? []),
    );
  }

  /**
   * Answers without a request. An empty array can mean that nothing was loaded, that the entry is
   * older than ten seconds, or that the backend has no fault types. An id of 0 is treated like a
   * missing one and reads the entry for all types.
   */
  loadFaultTypeByCache(deviceTypeId?: number): FaultType[] {
    const entry = this.faultCache.get(deviceTypeId || 'all');
    return entry && Date.now() - entry.lastRead <= cacheTime ? entry.response : [];
  }

  /**
   * For private screens, only the first segment is sent: `/modify-user?phone=1` becomes
   * `/modify-user`, and `/binding/wechat-id` becomes `/binding`. The feature is still derived from
   * the full URL, which stays in the app.
   */
  savePageView({ url }: NavigationEnd): Observable<ReplyEnvelope> {
    return this.postPageView({
      clientType: this.phone.isAndroid ? 1 : 2,
      projectId: this.state.projectId,
      userId: this.state.user.id,
      pageUrl: url.replace(privateScreens, '$1'),
      pageType: this.pageType(url),
    });
  }

  /** Returns the id of the feature to which a URL belongs. */
  private pageType(url: string): number {
    // Route paths have no leading slash, so it is removed from the URL. `/check-point/12/1` and
    // the path `check-point/:id/:status` both shrink to `check-point`. If several routes share a
    // first segment, the area of the first one counts.
    const key = getTrueUrl(url.slice(1));
    const area = this.router.config.find(({ path }) => getTrueUrl(path ?? '') === key)?.data?.['area'] as string | undefined;
    // A URL without a route, a route without an area and an area without an app all end up as 999.
    return (area ? findAppByArea(area)?.id : undefined) ?? otherPage;
  }
}

/**
 * Keeps the first segment without its matrix parameters: `check-point;a=1/2` becomes
 * `check-point`. An empty address stays empty, which matches the start route.
 */
function getTrueUrl(address: string): string {
  return address.split('/')[0].split(';')[0];
}
