import { TestBed } from '@angular/core/testing';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';
import { Missing } from '@app/services/request/readers';
import { Reasons } from '@app/services/request/reasons';
import { MorePopoverComponent } from './more-popover.component';
import { PopoversModule } from './popovers.module';
import { TypPopverComponent } from './typ-popver.component';

describe('popovers', () => {
  const close = vi.fn();

  beforeEach(() =>
    TestBed.configureTestingModule({ imports: [PopoversModule], providers: [{ provide: OverlayService, useValue: { close } }] }),
  );

  it('tells a choice to whoever waits for it, and as the answer', () => {
    const fixture = TestBed.createComponent(MorePopoverComponent);
    const events = TestBed.inject(EventsService);
    const heard: unknown[] = [];
    events.newObservableEvent().subscribe((eve) => heard.push(`slot ${eve}`));
    events.subscribe('morePopver', (eve) => heard.push(`topic ${eve}`));
    fixture.componentInstance.btns = [{ name: '删除', eve: 'delete' }];
    fixture.detectChanges();
    fixture.nativeElement.querySelector('button').click();
    expect(heard).toEqual(['slot delete', 'topic delete']);
    expect(close).toHaveBeenCalledWith('delete');
  });

  it('numbers the rows of a table and marks what has no value', () => {
    TestBed.inject(Reasons).latest = '登录已过期';
    const fixture = TestBed.createComponent(TypPopverComponent);
    const cells = () => [...fixture.nativeElement.querySelectorAll('td')].map((cell: Element) => cell.textContent?.trim());
    fixture.componentInstance.title = ['index', 'name', 'count', 'status'].map((name) => ({ name, text: name }));
    fixture.detectChanges();
    expect(cells()).toEqual(['登录已过期']);
    fixture.componentRef.setInput('tableInfo', Missing.because('无权限'));
    fixture.detectChanges();
    expect(cells()).toEqual(['无权限']);
    fixture.componentRef.setInput('tableInfo', []);
    fixture.detectChanges();
    expect(cells()).toEqual(['暂无数据']);
    fixture.componentRef.setInput('tableInfo', [{ name: '一号主机', count: 0, status: '离线' }]);
    fixture.detectChanges();
    expect(cells()).toEqual(['1', '一号主机', '-', '离线']);
  });
});
