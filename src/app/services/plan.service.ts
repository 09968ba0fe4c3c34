import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { BackendService } from './request/backend.service';
import { list, record, reply } from './request/readers';

/** A floor, as one work order has it. */
export interface PlanFloor {
  buildingFloorId: number;
  floorName: string;
  checkPointNum: number;
  undetectedNum: number;
  faultNum: number;
  /** Absent where the floor was never drawn. */
  imageUrl?: string;
  /** Of the lines that belong to the floor's points. */
  lineSize?: number | string;
  /** "#" and six hexadecimal digits. */
  lineColor?: string;
}

export interface PlanBuilding {
  buildingId: number;
  buildingName: string;
  /** The following come with the building's floors. */
  floors?: PlanFloor[];
  checkPointNum?: number;
  undetectedNum?: number;
  hideFloors?: boolean;
}

/** A check point where it stands on the floor's picture, in pixels of the picture at its natural size. */
export interface PlanPoint {
  id: number;
  checkPointId: number;
  pointName: string;
  pointQrNo?: string;
  axisX?: number;
  axisY?: number;
  /** A line that belongs to the point: JSON of a list of {x, y}. */
  points?: string;
  /** 1 fault, 2 normal, else not inspected yet. */
  taskCheckPointStatus?: number;
  /** 1 fault. */
  checkPointStatus?: number;
  buildingName?: string;
  buildingFloorName?: string;
  pointLocation?: string;
  lastModifyTime?: string;
  /** Present once the work order has a record of the point. */
  statusUpdateTime?: string;
}

/** The work order and the floor that the user looked at last. */
export interface PlanSelection {
  /** Present when there is such a choice. */
  taskId?: number;
  appTaskId?: number;
  appTaskParentId?: number;
  appBuildingFloorId?: number;
}

/** What the floor plans show. Failed requests are left to the caller. */
@Injectable({ providedIn: 'root' })
export class PlanService extends BackendService {
  readonly loadFloorCount = this.operation(
    'baseUrl4',
    '/task/findBuildingFloorMetroCheckPointCount/{projectId}',
    list<PlanFloor, { buildingId: number; id: number }>('object'),
    { failed: 'throw' },
  );
  readonly loadUserSelect = this.operation(
    'baseUrl4',
    '/task/findUserMessageByUserId/{projectId}',
    record<PlanSelection, { userId?: number }>(),
    { inProject: false, failed: 'throw' },
  );
  readonly updateUserProject = this.operation(
    'baseUrl2',
    '/project/orgUser/updateUserProject',
    reply<PlanSelection & { id?: number }>(),
    { failed: 'throw' },
  );
  private readonly postBuildings = this.operation(
    'baseUrl4',
    '/task/findBuildingAndFloorListByTaskId/{projectId}',
    list<PlanBuilding, number>('object'),
    { body: (id) => ({ id }), failed: 'throw' },
  );
  private readonly postPoints = this.operation(
    'baseUrl4',
    '/task/point/layout/findAppTaskPointPositionList/{projectId}',
    list<PlanPoint, { floorId: number; taskId: number }>(),
    { inProject: false, failed: 'throw' },
  );

  loadBuildings(taskId: number): Observable<PlanBuilding[]> {
    return taskId ? this.postBuildings(taskId) : of([]);
  }

  loadPoints(floorId: number, taskId: number): Observable<PlanPoint[]> {
    return floorId ? this.postPoints({ floorId, taskId }) : of([]);
  }
}
