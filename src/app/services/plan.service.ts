import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { BackendService } from './request/backend.service';
import { list, record, reply } from './request/readers';

/** A floor, with the numbers of one work order. */
export interface PlanFloor {
  buildingFloorId: number;
  floorName: string;
  checkPointNum: number;
  undetectedNum: number;
  faultNum: number;
  /** Missing if there is no drawing of the floor. */
  imageUrl?: string;
  /** Width of the lines on the floor plan. */
  lineSize?: number | string;
  /** "#" and six hexadecimal digits. */
  lineColor?: string;
}

export interface PlanBuilding {
  buildingId: number;
  buildingName: string;
  /** The following fields are set when the floors are loaded. */
  floors?: PlanFloor[];
  checkPointNum?: number;
  undetectedNum?: number;
  hideFloors?: boolean;
}

/** A check point on a floor plan. Its position is in pixels of the original image. */
export interface PlanPoint {
  id: number;
  checkPointId: number;
  pointName: string;
  pointQrNo?: string;
  axisX?: number;
  axisY?: number;
  /** A line that belongs to the check point, as JSON array of {x, y}. */
  points?: string;
  /** 1 fault, 2 normal, otherwise not inspected yet. */
  taskCheckPointStatus?: number;
  /** 1 fault. */
  checkPointStatus?: number;
  buildingName?: string;
  buildingFloorName?: string;
  pointLocation?: string;
  lastModifyTime?: string;
  /** Missing until the check point is inspected in the work order. */
  statusUpdateTime?: string;
}

/** The work order and floor that the user viewed last. */
export interface PlanSelection {
  /** Missing if the user has not selected a work order yet. */
  taskId?: number;
  appTaskId?: number;
  appTaskParentId?: number;
  appBuildingFloorId?: number;
}

/** Requests for floor plans. Errors are thrown to the caller. */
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
    reply<Record<'id' | 'appTaskId' | 'appTaskParentId', number | undefined> & { appBuildingFloorId?: number }>(),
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
