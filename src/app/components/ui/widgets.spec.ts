/*
 * Tests small display components through their public properties, mostly without rendering them.
 * Scrolling and touches are simulated with plain objects and DOM events, and time with fake
 * timers, so that limits in pixels and milliseconds can be checked exactly. Only the progress
 * rings and the tabs are rendered, because their results are read from the DOM.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonContent } from '@ionic/angular';
import { BatteryComponent } from './battery/battery.component';
import { ComponentsModule } from './components.module';
import { ProgressBarComponent } from './progress/progress-bar.component';
import { ProgressCircleComponent } from './progress/progress-circle.component';
import { RefresherComponent } from './refresher/refresher.component';
import { TabDirective, TabListComponent } from './tab-list/tab-list.component';
import { countRowsAbove } from '@app/components/lists/scroll-total/row-at-top';
import { ScrollTotalComponent } from '@app/components/lists/scroll-total/scroll-total.component';

beforeEach(() => TestBed.configureTestingModule({ imports: [ComponentsModule] }));

describe('ScrollTotalComponent', () => {
  function createCounter(itemHeight: number, total: number) {
    const counter = TestBed.createComponent(ScrollTotalComponent).componentInstance;
    counter.config = { itemHeight };
    counter.total = total;
    return counter;
  }

  // The row number is the scroll offset divided by the row height, rounded up: 1250 / 100 gives
  // 13, or 10 if there are only 10 rows. At this row height the counter is still hidden at 299
  // pixels and visible at 300.
  it.each([
    { top: 299, itemHeight: 100, total: 40, hidden: true, current: 3 },
    { top: 300, itemHeight: 100, total: 40, hidden: false, current: 3 },
    { top: 1250, itemHeight: 100, total: 40, hidden: false, current: 13 },
    { top: 1250, itemHeight: 100, total: 10, hidden: false, current: 10 },
  ])('shows row $current of $total after $top pixels', ({ top, itemHeight, total, hidden, current }) => {
    const counter = createCounter(itemHeight, total);
    counter.handleScroll(top);
    expect(counter).toMatchObject({ hidden, current });
  });

  it('keeps the row number while the row height is unknown, but never above the total', () => {
    const counter = createCounter(100, 40);
    counter.handleScroll(2000);
    // A height of 0 can't be used for a division, so the 20 from 2000 / 100 has to survive the
    // next scroll.
    counter.config = { itemHeight: 0 };
    counter.handleScroll(3000);
    expect(counter.current).toBe(20);
    counter.total = 8;
    counter.handleScroll(3000);
    expect(counter.current).toBe(8);
  });

  it('shows the number of the last row at the end of the list', async () => {
    const counter = createCounter(100, 40);
    const scroller = Object.assign(document.createElement('div'), { scrollTop: 0 });
    // Both sizes are read-only on an element and are therefore defined on this object. The largest
    // offset is 4080 - 650 = 3430, where the last row, 40, is expected although 3430 / 100 only
    // rounds up to 35.
    Object.defineProperties(scroller, { clientHeight: { value: 650 }, scrollHeight: { value: 4080 } });
    counter.config = { itemHeight: 100, content: { getScrollElement: () => Promise.resolve(scroller) } as unknown as IonContent };
    // Lets the promise of the scroll element resolve before the first scroll is handled.
    await Promise.resolve();
    const read = [3400, 3430].map((top) => {
      counter.handleScroll(top);
      return counter.current;
    });
    expect(read).toEqual([34, 40]);
  });

  it('counts rows of different heights', () => {
    const rows = [-400, -250, -90, 30, 80].map((top) => ({ getBoundingClientRect: () => ({ top }) }));
    // A row counts if its top is strictly above the edge: at 30, the row that starts at 30 is left
    // out and the result is still 3.
    expect([-500, 0, 30, 100].map((edge) => countRowsAbove(rows, edge))).toEqual([0, 3, 3, 5]);
  });
});

describe('RefresherComponent', () => {
  const scroller = document.createElement('div');
  // Adds the position of one finger to a plain event.
  const touch = (name: string, clientY = 0) => scroller.dispatchEvent(Object.assign(new Event(name), { touches: [{ clientY }] }));
  const refreshes = vi.fn();
  let refresher: RefresherComponent;

  beforeEach(async () => {
    // Has to come before the component is created, so that its timers are fake from the start.
    vi.useFakeTimers();
    refreshes.mockReset();
    // The scroller is shared by all tests of this block, and one of them scrolls it.
    scroller.scrollTop = 0;
    refresher = TestBed.createComponent(RefresherComponent).componentInstance;
    refresher.refresh.subscribe(refreshes);
    refresher.content = { getScrollElement: () => Promise.resolve(scroller) } as unknown as IonContent;
    // Lets the promise of the scroll element settle before a test sends touches.
    await vi.advanceTimersByTimeAsync(0);
  });

  afterEach(() => vi.useRealTimers());

  // 54 pixels are too few and 58 are enough. Further moves in the same pull don't refresh again,
  // and a single large move is sufficient.
  it.each([
    { pull: [50, 54], times: 0 },
    { pull: [50, 56, 57, 58], times: 1 },
    { pull: [50, 65], times: 1 },
    { pull: [200], times: 1 },
    { pull: [-80], times: 0 },
  ])('refreshes $times times after moves to $pull', ({ pull, times }) => {
    touch('touchstart', 0);
    pull.forEach((y) => touch('touchmove', y));
    expect(refreshes).toHaveBeenCalledTimes(times);
  });

  it('starts the pull when the content has reached the top', () => {
    touch('touchstart', 0);
    scroller.scrollTop = 1;
    touch('touchmove', 300);
    scroller.scrollTop = 0;
    touch('touchmove', 320);
    // The distance counts from the last position at which the content was still scrolled: 320 -
    // 300 = 20. Counted from the start of the touch, it would be 320 and cause a refresh.
    expect(refresher.distance).toBe(20);
    expect(refreshes).not.toHaveBeenCalled();
  });

  it('ends the pull even if the refresh removes the touched element', () => {
    const notice = scroller.appendChild(document.createElement('p'));
    const pull = (name: string, clientY: number) =>
      notice.dispatchEvent(Object.assign(new Event(name, { bubbles: true }), { touches: [{ clientY }] }));
    pull('touchstart', 0);
    pull('touchmove', 58);
    // Events on a removed element no longer bubble to the scroller, so a listener there would miss
    // the following `touchend`.
    notice.remove();
    pull('touchend', 58);
    vi.advanceTimersByTime(500);
    expect(refresher.refreshing).toBe(false);
  });

  it('can refresh again half a second after the end of the pull', () => {
    const pull = () => {
      touch('touchstart', 0);
      touch('touchmove', 58);
      touch('touchend');
    };
    pull();
    // 400 ms after the end of the touch, the refresh still counts as running; the next 100 ms
    // complete the half second.
    vi.advanceTimersByTime(400);
    expect(refresher.refreshing).toBe(true);
    vi.advanceTimersByTime(100);
    expect(refresher.refreshing).toBe(false);
    pull();
    expect(refreshes).toHaveBeenCalledTimes(2);
  });
});

// Accepts numbers and texts such as `85%`. An empty text counts as 0, and 120 is limited to 100.
// The color changes between 60 and 61.
it.each([
  [60, 60, 'rgb(240,199,46)'],
  [61, 61, 'rgb(32,219,66)'],
  [30, 30, 'rgb(219,40,17)'],
  ['85%', 85, 'rgb(32,219,66)'],
  [120, 100, 'rgb(32,219,66)'],
  ['', 0, 'rgb(219,40,17)'],
])('shows the battery level %j', (value, width, color) => {
  expect(Object.assign(new BatteryComponent(), { value })).toMatchObject({ width, color });
});

// 0 of 0 must give 0 and not NaN. The label stays off both ends of the bar, at 3 for 0 percent and
// at 95 for 100.
it.each([
  [1, 3, 33.33, 33.33],
  [0, 0, 0, 3],
  [100, 100, 100, 95],
])('shows %i of %i as progress', (numerator, denominator, percent, labelPosition) => {
  expect(Object.assign(new ProgressBarComponent(), { numerator, denominator })).toMatchObject({ percent, labelPosition });
});

// Each text joins a count and its percentage, rounded down: `758%` is 7 followed by 58%, from 7 /
// 12. One fault in 900 tasks reads 0%, but its arc is still 1% wide. A missing fault count is
// shown as a dash.
it.each([
  [{ taskNum: 12, completedNum: 7, faultCount: 5 }, ['758%', '12', '541%'], '#fe5741 0 41.6'],
  [{ taskNum: 900, completedNum: 899, faultCount: 1 }, ['89999%', '900', '10%'], '#fe5741 0 1%'],
  [{ taskNum: 0, completedNum: 0, faultCount: 0 }, ['00%', '0', '00%'], '#fe5741 0 0%, #e0e0e0 0 0%, #e0e0e0 0'],
  [{ taskNum: 4, completedNum: 4, faultCount: null }, ['4100%', '4', '-'], '#fe5741 0 0%, #e0e0e0 0 100%'],
])('shows the tasks %j as rings', (tableItems, figures, last) => {
  const circle = TestBed.createComponent(ProgressCircleComponent);
  circle.componentRef.setInput('tableItems', tableItems);
  circle.detectChanges();
  const rings = [...(circle.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('app-ring')];
  expect(rings.map(({ textContent }) => textContent)).toEqual(figures);
  expect(rings[2].style.getPropertyValue('--parts')).toContain(last);
});

it('selects a tab, and reports a tap on the selected one', () => {
  @Component({
    imports: [TabDirective, TabListComponent],
    template: `
      <app-tab-list [(value)]="value" (tappedAgain)="again.push($event)">
        <button appTab="remain">进行中</button><button appTab="complete">已完成</button>
      </app-tab-list>
    `,
  })
  class Host {
    value = 'remain';
    readonly again: string[] = [];
  }
  const fixture = TestBed.createComponent(Host);
  const host = fixture.componentInstance;
  fixture.detectChanges();
  const tabs = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const selected = () => {
    // A click only changes the state; the attributes follow with the next change detection.
    fixture.detectChanges();
    return tabs.map((tab) => tab.ariaSelected);
  };
  expect(selected()).toEqual(['true', 'false']);
  tabs[1].click();
  expect([host.value, host.again, selected()]).toEqual(['complete', [], ['false', 'true']]);
  // The tab is already selected, so this tap leaves the value alone and is reported through
  // `tappedAgain` instead.
  tabs[1].click();
  expect([host.value, host.again]).toEqual(['complete', ['complete']]);
});
