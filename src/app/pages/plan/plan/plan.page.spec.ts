/*
 * Tests how the plan page chooses a patrol and a floor, and what it keeps or drops when either
 * changes. `open` builds the page with fake services and a fake scene, and starts loading through
 * the Ionic lifecycle method. Most fakes answer synchronously, but pictures arrive through a
 * promise, so tests wait for `settled` before they look at the floor. Cases about timing replace
 * single services with subjects or delayed answers.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { Observable, Subject, delay, of, throwError } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { PlanService } from '@app/services/plan.service';
import { TaskService } from '@app/services/task.service';
import { PlanPage } from './plan.page';

/** The floors of two buildings. `undetectedNum` is the number of check points left to inspect. */
const floorsOf: Record<number, object[]> = {
  1: [
    { buildingFloorId: 11, checkPointNum: 5, undetectedNum: 1, imageUrl: 'first' },
    { buildingFloorId: 12, checkPointNum: 5, undetectedNum: 4, imageUrl: 'second' },
  ],
  2: [{ buildingFloorId: 21, checkPointNum: 4, undetectedNum: 4 }],
};
const failure = throwError(() => new Error('no connection'));

/**
 * Entries in `services` replace the default fakes of the plan service, so a test states only what
 * differs.
 */
function open(tasks: number[], services: Record<string, () => Observable<unknown>> = {}) {
  const planService = {
    loadUserSelect: vi.fn(() => of({})),
    loadBuildings: vi.fn(() => of([{ buildingId: 1 }, { buildingId: 2 }])),
    loadFloorCount: vi.fn(({ buildingId }: { buildingId: number }) => of(floorsOf[buildingId])),
    loadPoints: vi.fn((floorId: number): Observable<unknown> => of([{ id: floorId }])),
    updateUserProject: vi.fn(() => of({})),
    ...services,
  };
  const basePageService = { toast: vi.fn(), alert: vi.fn() };
  // The fake picture is its own address, which lets tests recognise it in the calls of `setBg`.
  const scene = { loadPicture: vi.fn(async (address: string) => address), setBg: vi.fn(), showAllDevice: vi.fn() };
  const list = tasks.map((id) => ({ id, taskName: `${id}` }));
  // The reset allows a test to call `open` twice, since a test module can't be configured again
  // once it has been used.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: PlanService, useValue: planService },
      { provide: TaskService, useValue: { getTaskList: () => of({ rows: list, total: list.length }) } },
      { provide: CommonService, useValue: { projectId: 1, user: { id: 9 } } },
      { provide: BasePageService, useValue: basePageService },
      { provide: NavController, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new PlanPage());
  // The page is created without its template, so the children it works with have to be set by hand
  // before loading starts.
  Object.assign(page, { scene, menu: { closeMenu: vi.fn() } });
  page.ionViewWillEnter();
  return { page, planService, basePageService, scene };
}
/**
 * A timer runs after all pending promise callbacks, so the chain that starts with `loadPicture`
 * has finished by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('floor plan', () => {
  it('opens the only patrol, on the floor with the most check points left', async () => {
    const { page, planService, scene } = open([7]);
    await settled();
    expect([page.taskId, page.floorId, page.devices]).toEqual([7, 12, [{ id: 12 }]]);
    // The number of a building is the sum of its floors: 1 + 4 = 5 for the first one.
    expect(page.buildings.map(({ undetectedNum }) => undetectedNum)).toEqual([5, 4]);
    expect(scene.setBg).toHaveBeenLastCalledWith('second');
    expect(planService.loadUserSelect).not.toHaveBeenCalled();
    expect(planService.updateUserProject).not.toHaveBeenCalled();
  });

  it('restores the last floor, also of a completed patrol', async () => {
    // Patrol 5 is not in the task list, yet it is opened. `appTaskId` decides, not `taskId`.
    const { page } = open([7, 8], { loadUserSelect: () => of({ taskId: 1, appTaskId: 5, appBuildingFloorId: 21 }) });
    await settled();
    expect([page.taskId, page.floorId, page.floor.undetectedNum]).toEqual([5, 21, 4]);
  });

  it('opens another floor if the last one is not part of the patrol', async () => {
    const { page } = open([7, 8], { loadUserSelect: () => of({ taskId: 1, appTaskId: 7, appBuildingFloorId: 99 }) });
    await settled();
    expect(page.floorId).toBe(12);
  });

  // A failed request for the stored selection has to lead to the same dialog as an empty one.
  it.each([of({}), failure])('asks the user to select a patrol if there are several and none is stored', async (selection) => {
    const { page, planService, basePageService } = open([7, 8], { loadUserSelect: () => selection });
    expect(planService.loadBuildings).not.toHaveBeenCalled();
    const [{ buttons }] = basePageService.alert.mock.calls[0];
    // The handler of the second button receives the id of the chosen patrol.
    buttons[1].handler(8);
    expect(planService.updateUserProject).toHaveBeenCalledWith({ id: 9, appTaskId: 8, appTaskParentId: 8 });
    await settled();
    expect([page.taskId, page.floorId]).toEqual([8, 12]);
  });

  it('removes all data of the previous patrol but its floor when another one is selected', async () => {
    const { page, planService, scene } = open([7]);
    await settled();
    page.selectFloor(page.buildings[1].floors![0]);
    await settled();
    page.clickEvent(page.devices[0]);
    // This subject never emits, so the page stays in the state between dropping the old patrol and
    // receiving the new one.
    planService.loadBuildings.mockReturnValue(new Subject() as never);
    page.taskId = 8;
    page.changeTask();
    expect([page.floor, page.devices, page.currentDevice, page.buildings]).toEqual([{}, [], {}, []]);
    expect(scene.setBg).toHaveBeenLastCalledWith();
    // The floor is cleared on the page, but its id is still stored with the new patrol.
    expect(planService.updateUserProject).toHaveBeenLastCalledWith({
      id: 9,
      appTaskId: 8,
      appTaskParentId: 8,
      appBuildingFloorId: 21,
    });

    // Once the buildings arrive, floor 21 is opened again, although floor 12 would be the choice
    // without a previous floor.
    planService.loadBuildings.mockReturnValue(of([{ buildingId: 1 }, { buildingId: 2 }]));
    page.changeTask();
    await settled();
    expect(page.floor.buildingFloorId).toBe(21);
  });

  it('shows the same patrol, floor and card with new data when the user returns', async () => {
    const loadUserSelect = vi.fn(() => of({ taskId: 1, appTaskId: 7 }));
    const { page, planService, scene } = open([7, 8], { loadUserSelect });
    await settled();
    page.clickEvent(page.devices[0]);
    page.ionViewWillLeave();
    // Copies the floors instead of changing them, because `floorsOf` is shared by all tests.
    planService.loadFloorCount.mockImplementation(({ buildingId }) =>
      of(floorsOf[buildingId].map((floor) => ({ ...floor, undetectedNum: 0 }))),
    );
    planService.loadPoints.mockReturnValue(of([{ id: 12, statusUpdateTime: 'now' }]));
    // Forgets the calls of the first visit, so that the check below covers only the return.
    scene.setBg.mockClear();
    page.ionViewWillEnter();
    await settled();
    // The card has the same id but the new object, so the page must look the check point up again
    // after loading.
    expect([page.floorId, page.floor.undetectedNum, page.currentDevice]).toEqual([12, 0, { id: 12, statusUpdateTime: 'now' }]);
    // Setting the picture again would remove the check points from the scene and end a running
    // gesture.
    expect(scene.setBg).not.toHaveBeenCalled();
    expect(loadUserSelect).toHaveBeenCalledTimes(1);
  });

  it('ignores the check points of a floor if another one has been selected', async () => {
    // Stands for a slow answer: the first floor waits for it, while the second floor gets its
    // points at once.
    const late = new Subject();
    const { page } = open([7], {
      loadPoints: vi
        .fn()
        .mockReturnValueOnce(late)
        .mockReturnValue(of([{ id: 21 }])),
    });
    await settled();
    page.selectFloor(page.buildings[1].floors![0]);
    await settled();
    // The answer for floor 12 arrives when floor 21 is already shown, and must not replace its
    // points.
    late.next([{ id: 12 }]);
    expect(page.devices).toEqual([{ id: 21 }]);
  });

  it('shows the check points without a picture, and none after an error', async () => {
    const { page, scene, basePageService } = open([7]);
    await settled();
    scene.loadPicture.mockRejectedValue(new Error('gone'));
    page.selectFloor(page.buildings[0].floors![0]);
    await settled();
    // Without a picture the scene derives its size from the positions of the check points.
    expect(scene.setBg).toHaveBeenLastCalledWith(undefined);
    expect(page.devices).toEqual([{ id: 11 }]);
    expect(basePageService.toast).toHaveBeenCalledWith({ message: '连接错误，请稍后重试' });

    const failing = open([7], { loadPoints: () => failure });
    await settled();
    expect(failing.page.devices).toEqual([]);
  });

  it('does not draw check points without a position, but counts them', async () => {
    const placed = { id: 1, axisX: 0, axisY: 9 };
    // A single 0 is a valid coordinate, as in the first point. Missing or null values, 0 for both
    // axes, and only one of the two coordinates count as no position, which leaves 4 of the 5
    // points unplaced.
    const points = [placed, { id: 2 }, { id: 3, axisX: null, axisY: null }, { id: 4, axisX: 0, axisY: 0 }, { id: 5, axisX: 7 }];
    const { page, scene } = open([7], { loadPoints: () => of(points) });
    await settled();
    expect(scene.showAllDevice).toHaveBeenLastCalledWith([placed], page.floor);
    expect(page.unplaced).toBe(4);
  });

  it('keeps the dialog open until a patrol is selected', () => {
    const { basePageService } = open([7, 8]);
    const [{ buttons }] = basePageService.alert.mock.calls[0];
    // Returning false from the handler is how an Ionic alert is kept open, here as long as no
    // patrol is chosen.
    expect([undefined, 8].map((id) => buttons[1].handler(id))).toEqual([false, true]);
  });

  it('does not open the dialog after the user has left the screen', async () => {
    // The delay moves the answer behind the call of `ionViewWillLeave`. Without it the dialog
    // would already open inside `open`.
    const { page, basePageService } = open([7, 8], { loadUserSelect: () => of({}).pipe(delay(0)) });
    page.ionViewWillLeave();
    await settled();
    expect(basePageService.alert).not.toHaveBeenCalled();
  });
});
