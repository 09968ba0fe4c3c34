/*
 * Tests both popovers through the real module, with only the overlay service replaced. The menu
 * test taps a rendered button and checks both event channels and the closing value. The table test
 * keeps one fixture and swaps the rows behind `tableInfo`, going through loading, missing, empty
 * and filled.
 */
import { TestBed } from '@angular/core/testing';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';
import { Missing } from '@app/services/request/readers';
import { MorePopoverComponent } from './more-popover.component';
import { PopoversModule } from './popovers.module';
import { TypPopverComponent } from './typ-popver.component';

describe('popovers', () => {
  // Stands in for `OverlayService.close`, so the value returned by the menu can be checked without
  // an open overlay.
  const close = vi.fn();

  beforeEach(() =>
    TestBed.configureTestingModule({ imports: [PopoversModule], providers: [{ provide: OverlayService, useValue: { close } }] }),
  );

  it('publishes the selected entry, and returns it', () => {
    const fixture = TestBed.createComponent(MorePopoverComponent);
    const events = TestBed.inject(EventsService);
    const received: unknown[] = [];
    events.newObservableEvent().subscribe((eve) => received.push(`slot ${eve}`));
    events.subscribe('morePopver', (eve) => received.push(`topic ${eve}`));
    fixture.componentInstance.btns = [{ name: '删除', eve: 'delete' }];
    fixture.detectChanges();
    fixture.nativeElement.querySelector('button').click();
    // The order matters here: `choose` notifies the observer before it publishes the topic.
    expect(received).toEqual(['slot delete', 'topic delete']);
    expect(close).toHaveBeenCalledWith('delete');
  });

  it('shows the current rows with their numbers, and a dash for missing values', () => {
    const fixture = TestBed.createComponent(TypPopverComponent);
    // Queries the page on each call, because the cells change with every `detectChanges`.
    const cells = () => [...fixture.nativeElement.querySelectorAll('td')].map((cell: Element) => cell.textContent?.trim());
    let rows: Record<string, unknown>[] | undefined;
    fixture.componentInstance.title = ['index', 'name', 'count', 'status'].map((name) => ({ name, text: name }));
    fixture.componentInstance.tableInfo = () => rows;
    fixture.detectChanges();
    // Undefined rows mean loading: one cell without text.
    expect(cells()).toEqual(['']);
    rows = Missing.because('无权限');
    fixture.detectChanges();
    expect(cells()).toEqual(['无权限']);
    rows = [];
    fixture.detectChanges();
    expect(cells()).toEqual(['暂无数据']);
    rows = [{ name: '一号主机', count: 0, status: '离线' }];
    fixture.detectChanges();
    // The index starts at 1, and a count of 0 is shown as a dash, like a missing value.
    expect(cells()).toEqual(['1', '一号主机', '-', '离线']);
  });
});
