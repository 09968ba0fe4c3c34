import { Component, DOCUMENT, OnInit, inject } from '@angular/core';
import { Observable, merge, switchMap } from 'rxjs';
import { FloorChoice } from '@app/pages/plan/floor-menu/floor-menu.component';
import { TaskFloorsPage } from '@app/pages/plan/task-floors-page';

const headerHeight = 44;

/** Screen to select the floor of a patrol, and to open its floor plan. */
@Component({ selector: 'app-map', templateUrl: 'map.page.html', styleUrl: 'map.page.scss', standalone: false })
export class PlanMapPage extends TaskFloorsPage implements OnInit {
  readonly mapSrc = mapFor(inject(DOCUMENT).body);
  protected readonly noTasks = '暂无巡查任务';

  ngOnInit(): void {
    this.reload();
  }

  reload(): void {
    this.load(
      this.getTasks().pipe(
        switchMap(([task]) => {
          this.taskId ??= task?.id;
          return this.loadBuildings();
        }),
      ),
    );
  }

  changeTask(): void {
    this.load(this.loadBuildings());
  }

  async selectFloor({ building: { buildingName }, floor }: FloorChoice): Promise<void> {
    const queryParams = { buildingName, ...floor, taskId: this.taskId };
    if (await this.navigation.navigateForward('/plan', { queryParams })) this.menu.closeMenu();
  }

  /** Loads the floors of all buildings at the same time. Each building shows its floors as soon as they are loaded. */
  private loadBuildings(): Observable<unknown> {
    return this.getBuildings().pipe(switchMap((buildings) => merge(...buildings.map((building) => this.loadFloors(building)))));
  }
}

/** Returns the picture that fits the aspect ratio of the screen below the header. */
export function mapFor({ clientWidth, clientHeight }: Pick<Element, 'clientWidth' | 'clientHeight'>): string {
  return `assets/img/plan/${(clientHeight - headerHeight) / clientWidth < 1.9 ? 'map1' : 'map2'}.webp`;
}
