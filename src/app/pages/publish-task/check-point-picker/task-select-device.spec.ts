/*
 * Tests the check point picker without its template: `open` creates the class in an injection
 * context and calls `ngOnInit` itself. The request for the check points stays pending until a test
 * sends rows or a failure through `reply`. The tests then find the visible rows of the current
 * tree by their names.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CheckPointTreeRow } from '@app/services/check-point-tree';
import { OverlayService } from '@app/services/overlay.service';
import { Missing } from '@app/services/request/readers';
import { TaskService } from '@app/services/task.service';
import { TaskSelectDeviceComponent } from './task-select-device.component';

/**
 * The sort orders are 20, -1, 100, Infinity, 10, -2 and 3, so "3层" belongs between "B1" and "1F".
 */
const floors = ['2F', 'B1', '10F', '屋面', '1F', 'B2', '3层'];
const place = (c: number, f: number) => ({ c, pn: `P${c}`, q: `Q${c}`, b: 1, bn: 'A', f, fn: floors[f] });
const type = (s: number, t: number) => ({ s, sn: `S${s}`, t, tn: `T${t}` });

/** Point 1 has devices of three types in two systems. Point 9 has no building. */
const rows: CheckPointTreeRow[] = [
  { ...place(1, 0), ...type(12, 1) },
  { ...place(1, 0), ...type(12, 2) },
  { ...place(1, 0), ...type(13, 3) },
  { ...place(2, 0), ...type(12, 1) },
  ...floors.map((_, floor) => place(floor + 20, floor)),
  { c: 9, pn: 'P9', q: 'Q9', ...type(13, 3) },
];

describe('check point picker', () => {
  const close = vi.fn();
  let reply: Subject<CheckPointTreeRow[] | undefined>;

  function open(...data: number[]) {
    // Each request gets a new `Subject`, so a test can answer the second attempt differently from
    // the first.
    const checkpointList = () => (reply = new Subject());
    TestBed.configureTestingModule({
      providers: [
        { provide: TaskService, useValue: { checkpointList } },
        { provide: OverlayService, useValue: { close } },
      ],
    });
    const picker = TestBed.runInInjectionContext(() => new TaskSelectDeviceComponent());
    picker.data = data;
    picker.ngOnInit();
    const find = (name: string) => picker.tree.rows().find(({ node }) => node.name === name)!;
    return {
      picker,
      names: () => picker.tree.rows().map(({ node }) => node.name),
      tick: (name: string) => picker.tree.tick(find(name).node),
      fold: (name: string) => picker.tree.fold(find(name).node),
      counts: (name: string) => [find(name).ticked, find(name).total],
      type: (value: string) => picker.search({ target: { value } } as unknown as Event),
      answer: () => {
        picker.done();
        return close.mock.calls.at(-1)![0] as number[];
      },
    };
  }

  it('shares the selection between both trees, including hidden nodes', () => {
    // No row has the id 404, so it is dropped and 2 check points remain selected.
    const { picker, names, tick, fold, counts, type, answer } = open(9, 2, 404);
    reply.next(rows);
    expect(picker.selectedCount).toBe(2);
    fold('A');
    expect(names()).toEqual(['A', 'B2', 'B1', '3层', '1F', '2F', '10F', '屋面']);
    type(' q1');
    expect(names()).toEqual(['A', '2F', 'P1 Q1']);
    tick('P1 Q1');
    picker.changeList('system');
    expect(names()).toContain('P1-1 Q1');
    type('');
    expect(names()).toEqual(['S12-12', 'S13-13']);
    // Point 1 counts twice in S12, once for each type, which makes 3 with point 2. S13 has the
    // points 1 and 9.
    expect([counts('S12-12'), counts('S13-13')]).toEqual([
      [3, 3],
      [2, 2],
    ]);
    // Clears the points 1 and 2 everywhere, also point 1 in S13. Point 9 remains, although the
    // building tree can't show it.
    tick('S12-12');
    expect(answer()).toEqual([9]);
    picker.reset();
    expect(answer()).toEqual([]);
  });

  it("keeps the selection if the check points can't be loaded", () => {
    const { picker, answer } = open(2);
    // A failure leaves `data` untouched, so the second attempt can still select point 2.
    reply.next(new Missing());
    expect([picker.isLoaded, picker.isLoading]).toEqual([false, false]);
    picker.loadDevices();
    reply.next(rows);
    expect(answer()).toEqual([2]);
  });
});
