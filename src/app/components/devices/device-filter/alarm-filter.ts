/*
 * Offers choices of building, floor and check point and turns the chosen values into query
 * parameters. Calling open fills the choices that are still empty, and selecting a building runs
 * selectBuilding, which offers new floors. Check points are chosen by name or by ID, and their
 * options do not depend on the building.
 */
import { inject } from '@angular/core';
import { defer } from 'rxjs';
import { AcoustoOpticsService } from '@app/services/acousto-optics.service';
import { shareRequest } from '@app/services/request/share-request';
import { buildParams } from '@app/services/utilities';
import { PlaceChoice, PlaceFilter } from './device-filter';

/** Filters acousto-optic alarms by building, floor and check point. */
export class AlarmFilter extends PlaceFilter {
  /**
   * The callback may use floor, which is initialised later, because it runs only on selection. In
   * turn, floor needs building to exist first.
   */
  readonly building = new PlaceChoice('建筑物', () => this.selectBuilding());
  readonly floor = new PlaceChoice('楼层', () => undefined, '楼层', this.building);
  readonly point = new PlaceChoice('巡查点', () => undefined);
  readonly pointId = new PlaceChoice('巡查点ID', () => undefined);
  readonly groups = [
    { name: '建筑物', choices: [this.building, this.floor] },
    { name: '巡查点', choices: [this.point, this.pointId] },
  ];
  private readonly service = inject(AcoustoOpticsService);
  private readonly askPoints = shareRequest(
    () => this.service.allPointsData(),
    () => undefined,
  );

  get query() {
    return buildParams({
      buildingId: this.building.value as number,
      buildingFloorId: this.floor.value as number,
      checkPointName: this.point.value as string,
      checkPointQrNo: this.pointId.value as string,
    });
  }

  open(): void {
    // Loads again while there are no options, so a failed or empty load is repeated on the next
    // open.
    if (!this.building.options.length) {
      const buildings = this.whileShown(this.service.allBuildingData());
      this.building.offer(buildings, ({ id, buildingName }) => ({ id, text: buildingName }));
    }
    if (!this.point.options.length) {
      // defer calls askPoints for each subscription, so both choices below ask through the same
      // shared function.
      const points = this.whileShown(defer(this.askPoints));
      // The name itself serves as id, because query sends the chosen value as checkPointName.
      this.point.offer(points, ({ checkPointName }) => ({ id: checkPointName, text: checkPointName }));
      this.pointId.offer(points, ({ checkPointQrNo }) => ({ id: checkPointQrNo, text: checkPointQrNo }));
    }
    this.floor.retry();
  }

  private selectBuilding(): void {
    // Without a chosen building the floors are requested with undefined, whatever value the choice
    // holds.
    const floors = this.service.allFloorsData(this.building.isChosen ? (this.building.value as number) : undefined);
    this.floor.offer(this.whileShown(floors), ({ id, floorName }) => ({ id, text: floorName }));
  }
}
