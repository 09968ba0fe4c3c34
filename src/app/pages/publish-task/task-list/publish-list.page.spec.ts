/*
 * Checks which queries `PublishListPage` and its relative `SubtaskListPage` send, and what they
 * take from the replies. `open` creates a page without its template, and a stubbed `allTaskList`
 * records each query and answers at once. Each test then switches tabs, filters or periods and
 * looks at the latest query through `asked`.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular';
import { of } from 'rxjs';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { TaskStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { formatDate, getMonthLastDay, getYearAndMonth } from '@app/services/utilities';
import { SubtaskListPage } from '../subtask-list/subtask-list.page';
import { PublishListPage } from './publish-list.page';

/**
 * With 10 check points and 4 of them checked, a row of work orders must show 4 checked and 6
 * unchecked.
 */
const rows = Array.from({ length: 15 }, (_, id) => ({ id, taskName: `t${id}`, taskStatus: 1, checkPointNum: 10, checkedNum: 4 }));

describe('lists of published tasks', () => {
  let executing: number;
  // `executing` is read at each call, so a test can change the count of the next reply. `total`
  // (3) differs from `taskCount` (16) on purpose of the last test, which expects 16 as the total
  // number.
  const allTaskList = vi.fn((_query: object) => of({ rows, total: 3, more: { taskCount: 16, executing } }));
  const asked = () => allTaskList.mock.calls.at(-1)![0];

  // The class is created in an injection context because its fields call `inject`. No component is
  // rendered, so `ngOnInit` has to be called here to send the first query.
  function open<T extends PublishListPage>(type: new () => T): T {
    const range = { from: { string: '2024-02-01' }, to: { string: '2024-02-29' } };
    const common = { formatDate, getMonthLastDay, getYearAndMonth, holds: () => of(true) };
    const queryParamMap = convertToParamMap({ name: '夜巡', id: '7' });
    TestBed.configureTestingModule({
      providers: [
        { provide: TaskService, useValue: { allTaskList } },
        { provide: CommonService, useValue: common },
        { provide: RangeCalendarService, useValue: { pickRange: () => Promise.resolve(range) } },
        { provide: ActivatedRoute, useValue: { snapshot: { queryParamMap } } },
        { provide: NavController, useValue: {} },
        { provide: OverlayService, useValue: {} },
      ],
    });
    const page = TestBed.runInInjectionContext(() => new type());
    page.ngOnInit();
    return page;
  }

  beforeEach(() => (executing = 5));

  it('requests finished tasks by period, and keeps the counters while the list is filtered by state', async () => {
    const page = open(PublishListPage);
    expect(asked()).toEqual({ pageIndex: 1, pageSize: 15, taskStatusArr: [1, 0], typeTask: 0, taskName: '', delete: 0 });
    expect(page.btns.map(({ name }) => name)).toEqual(['新增', '编辑', '删除']);
    // From now on replies say 1. While filtered by state the page must still show 5, and only
    // clearing the filter with a tap on the current tab brings the 1.
    executing = 1;
    page.setTaskStatus(TaskStatus.NotStarted);
    expect([asked(), page.taskCount.executing]).toMatchObject([{ taskStatusArr: [0] }, 5]);
    page.segmentClick('remain');
    expect([asked(), page.taskCount.executing]).toMatchObject([{ taskStatusArr: [1, 0] }, 1]);
    // Counters of the other tab stay absent until that tab has been loaded.
    expect(page.taskCount).not.toHaveProperty('completed');
    page.segmentChanged('complete');
    await page.openCalendar();
    expect(asked()).toMatchObject({ taskStatusArr: [2, 3], periodStartTime: '2024-02-01', periodEndTime: '2024-02-29' });
    page.segmentChanged('remain');
    expect(asked()).not.toHaveProperty('periodStartTime');
  });

  // The route's `id` becomes `parentId` and its `name` the title. The menu stays empty although
  // `holds` grants the permission.
  it('lists the work orders of one task with their total number', () => {
    const page = open(SubtaskListPage);
    expect(asked()).toMatchObject({ taskStatusArr: [0, 1, 4], typeTask: 1, parentId: '7' });
    expect([page.title, page.totalCount, page.btns]).toEqual(['夜巡', 16, []]);
    expect(page.list[0]).toMatchObject({ checkedCount: 4, noCheckedCount: 6 });
    page.segmentChanged('complete');
    expect(asked()).not.toHaveProperty('periodStartTime');
  });
});
