/*
 * Checks, for each floor of a new site, that the check point names get separate places strictly
 * inside the floor's plan.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { layoutOf, placeOn } from './site/floor-layout';
import { Site } from './site/site';
import { setClock, testTime } from './site/time';

test('check points of a floor have different positions on its plan', () => {
  setClock(testTime);
  const site = new Site();
  for (const floor of site.floors.all) {
    const layout = layoutOf(floor.use, floor.mirrored);
    const names = site.checkPoints.where({ buildingFloorId: floor.id }).map(({ pointName }) => pointName);
    const spots = placeOn(layout, names);
    // Equal spots collapse in the set, so its size would fall below the number of names.
    assert.equal(new Set(spots.map(({ x, y }) => `${x},${y}`)).size, names.length);
    assert.ok(spots.every(({ x, y }) => x > 0 && x < layout.width && y > 0 && y < layout.height));
  }
});
