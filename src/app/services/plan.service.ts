import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { BackendService, Operation } from './request/backend.service';
import { ListReply, ObjectReply } from './request/reply-envelope';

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

const list = <T>() => ({ pick: (reply: ObjectReply<T[]>) => reply.object ?? [], refused: [] as T[], failed: 'throw' as const });
const record = <T extends object>() => ({
  pick: (reply: ObjectReply<T>): Partial<T> => reply.object ?? {},
  failed: 'throw' as const,
});

/** What the floor plans show. Failed requests are left to the caller. */
@Injectable({ providedIn: 'root' })
export class PlanService extends BackendService {
  readonly loadFloorCount: Operation<{ projectId: number | ''; buildingId: number; id: number }, PlanFloor[]> = this.operation(
    'baseUrl4',
    '/task/findBuildingFloorMetroCheckPointCount/{projectId}',
    list<PlanFloor>(),
  );
  readonly loadUserSelect: Operation<{ userId?: number }, PlanSelection> = this.operation(
    'baseUrl4',
    '/task/findUserMessageByUserId/{projectId}',
    record<PlanSelection>(),
  );
  readonly updateUserProject: Operation<PlanSelection & { id?: number }, object> = this.operation(
    'baseUrl2',
    '/project/orgUser/updateUserProject',
    record<object>(),
  );
  private readonly postBuildings: Operation<number, PlanBuilding[]> = this.operation(
    'baseUrl4',
    '/task/findBuildingAndFloorListByTaskId/{projectId}',
    { body: (id) => ({ projectId: this.state.projectId, id }), ...list<PlanBuilding>() },
  );
  private readonly postPoints: Operation<{ floorId: number; taskId: number }, PlanPoint[]> = this.operation(
    'baseUrl4',
    '/task/point/layout/findAppTaskPointPositionList/{projectId}',
    { pick: (reply: ListReply<PlanPoint>) => reply.listObj ?? [], refused: [], failed: 'throw' },
  );

  loadBuildings(taskId: number): Observable<PlanBuilding[]> {
    return taskId ? this.postBuildings(taskId) : of([]);
  }

  loadPoints(floorId: number, taskId: number): Observable<PlanPoint[]> {
    return floorId ? this.postPoints({ floorId, taskId }) : of([]);
  }
}
