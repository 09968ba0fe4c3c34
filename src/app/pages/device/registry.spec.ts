/*
 * Checks helpers of the device and product pages with small tables, and then the query that a
 * registry tab sends as its search field, text and status change.
 */
import { NEVER } from 'rxjs';
import { manipulationData } from '../cccf/cccf-details/product-rows';
import { RegistryTab } from './device-details/registry-tab';
import { rankSearches } from './point-register/frequent-searches';
import { deviceSide } from './registry-side';
import { getPercent } from './summary/summary-chart';

// A third is rounded to a string with two decimals, while a half is the number 50, which toBe
// tells apart from '50'.
it.each([
  [1, 3, '33.33'],
  [1, 8, '12.50'],
  [1, 2, 50],
  [0, 0, '0'],
  [undefined, 4, '-'],
])('%s of %s is %s percent', (part, total, percent) => expect(getPercent(part, total)).toBe(percent));

// Lists are filled up to four entries with defaults, even if that repeats one, as in the third
// row. In the last row each text occurs once, yet '119' leads, and '__proto__' is counted like any
// other text.
it.each([
  [[], ['干粉灭火器（CO2）', '室内消火栓', '手报', '警铃']],
  [
    ['手报', '警铃', '手报', '手报'],
    ['手报', '警铃', '干粉灭火器（CO2）', '室内消火栓'],
  ],
  [['室内消火栓'], ['室内消火栓', '干粉灭火器（CO2）', '室内消火栓', '手报']],
  [
    ['喷头', '__proto__', '119'],
    ['119', '喷头', '__proto__', '干粉灭火器（CO2）'],
  ],
])('the searches %s are ranked', (searches, ranked) => expect(rankSearches(searches)).toEqual(ranked));

it.each([
  ['灭火器>干粉>MFZ&amp;ABC', 'MFZ&ABC'],
  ['MFZ&quot;4&quot;', 'MFZ"4"'],
  ['灭火器>a&amp;lt;b', 'a<b'],
  ['灭火器>', ' '],
  ['', ''],
])('the model of "%s" is "%s"', (name, model) => expect(manipulationData(name)).toBe(model));

it('searches another field only after the user has entered a text for it', () => {
  const load = vi.fn((_query: object) => NEVER);
  const byName = { name: '设备名称', eve: 'deviceName', field: 'deviceName' };
  const byCode = { name: '设备ID', eve: 'qrNo', field: 'qrNo' };
  const tab = new RegistryTab({ side: deviceSide, kinds: [byName, byCode], load, common: { buildingId: null } });
  const asked = () => load.mock.calls.at(-1)![0];
  tab.search('手报');
  tab.searchType = byCode;
  tab.deviceStatus = 2;
  // The new type has no text yet, so the query keeps deviceName and takes over just the status.
  void tab.pages.renew('filter');
  expect(asked()).toEqual({ buildingId: null, deviceStatus: 2, deviceName: '手报', pageIndex: 1, pageSize: 15 });
  tab.search('A1');
  expect(asked()).toEqual({ buildingId: null, deviceStatus: 2, qrNo: 'A1', pageIndex: 1, pageSize: 15 });
});
