/*
 * Checks the ratio at which the picture changes: (728 - 44) / 360 is exactly 1.9, and 683 / 360 is
 * just below it.
 */
import { mapFor } from './map.page';

it('uses the taller picture from a ratio of 1.9', () => {
  expect(mapFor({ clientWidth: 360, clientHeight: 728 })).toBe('assets/img/plan/map2.webp');
  expect(mapFor({ clientWidth: 360, clientHeight: 727 })).toBe('assets/img/plan/map1.webp');
});
