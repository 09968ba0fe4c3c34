/*
 * Exercises the picker pages and the place boxes with stubbed services that answer at once. The
 * answers of the pages are read from the calls of the close stub, while the boxes get theirs from
 * the modal stub. The stubs are shared by all tests, so their recorded calls are cleared before
 * each one.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { DeviceService } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import * as readers from '@app/services/request/readers';
import { SystemService } from '@app/services/system.service';
import { BuildingFloorPage } from './building-floor.page';
import { BuildingPage } from './building.page';
import { FloorPage } from './floor.page';
import { PickersModule } from './pickers.module';
import { PlaceBoxesComponent } from './place-boxes.component';

describe('building and floor pickers', () => {
  const list = [1, 2, 3].map((id) => ({ id, buildingName: `${id}号楼` }));
  const floor = { id: 21, floorName: '1层' };
  const close = vi.fn();
  const modal = vi.fn();
  const loadBuildings = vi.fn(() => of(list));
  const loadFloors = vi.fn(() => of([floor]));

  beforeEach(() => {
    // Forgets the recorded calls but keeps the implementations, so the list stubs go on answering.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      imports: [PickersModule],
      providers: [
        { provide: OverlayService, useValue: { close, modal } },
        { provide: DeviceService, useValue: { findByProjectList: loadBuildings } },
        { provide: SystemService, useValue: { loadBuildings, loadFloors } },
      ],
    });
  });

  it('returns no building if the selected one is tapped again', () => {
    const page = TestBed.createComponent(BuildingPage).componentInstance;
    page.choose(list[0]);
    // From here on building 1 is the initial one. Choosing it gives no data, though the same
    // choice gave the building before.
    page.id = 1;
    page.choose(list[0]);
    page.choose(list[1]);
    expect(close.mock.calls.map(([answer]) => answer.dismissed.data)).toEqual([list[0], undefined, list[1]]);
  });

  it.each([
    { picker: BuildingPage, load: loadBuildings },
    { picker: FloorPage, load: loadFloors },
  ])('can retry after an error: $picker.name', ({ picker, load }) => {
    // Only the first load gets the failed value. The retry falls back to the normal answer of the
    // stub.
    load.mockReturnValueOnce(of(readers.list<never>().failed));
    const fixture = TestBed.createComponent<BuildingPage | FloorPage>(picker);
    fixture.detectChanges();
    const { nativeElement } = fixture;
    // A failed load must not look like an empty list.
    expect(nativeElement.textContent).not.toContain('暂无数据');
    nativeElement.querySelector('app-retry button').click();
    fixture.detectChanges();
    expect(nativeElement.textContent).toMatch(/1号楼|1层/);
  });

  it('opens at the initial building, and loads the floors of each building once', () => {
    const fixture = TestBed.createComponent(BuildingFloorPage);
    // The ids must be set before the first detectChanges, which runs ngOnInit and so looks up the
    // initial building.
    const page = Object.assign(fixture.componentInstance, { buildingId: 2, buildingFloorId: 21 });
    fixture.detectChanges();
    expect(page.showIndex).toBe(1);
    expect(fixture.nativeElement.querySelector('.floors .active').textContent.trim()).toBe('1层');
    // Building 2 is unfolded at index 1, so this tap folds it and the index becomes -1.
    page.toggle(1, list[1]);
    expect(page.showIndex).toBe(-1);
    page.toggle(1, list[1]);
    page.toggle(0, list[0]);
    // Building 2 was loaded on opening and building 1 when it was first unfolded. Unfolding
    // building 2 again used the floors kept in the map.
    expect(loadFloors.mock.calls).toEqual([[2], [1]]);
    page.choose(list[0], floor);
    expect(close).toHaveBeenCalledWith({ building: list[0], floor });
  });

  it('clear the floor if another building is selected, and keep it if the user cancels', async () => {
    const fixture = TestBed.createComponent(PlaceBoxesComponent);
    fixture.componentRef.setInput('place', { building: list[0], floor });
    const { componentInstance: boxes } = fixture;
    // This is the answer of BuildingPage if the initial building is chosen again.
    modal.mockResolvedValueOnce({ dismissed: { type: 'build' } });
    await boxes.selectBuilding();
    expect(boxes.place()).toEqual({ building: list[0], floor });
    // The place is replaced as a whole, so the floor of building 1 does not carry over to building
    // 2.
    modal.mockResolvedValueOnce({ dismissed: { type: 'build', data: list[1] } });
    await boxes.selectBuilding();
    expect(boxes.place()).toEqual({ building: list[1] });
  });
});
