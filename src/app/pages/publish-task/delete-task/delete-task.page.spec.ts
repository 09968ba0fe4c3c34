/*
 * Checks that a refused deletion leaves the selected row both listed and selected. The page is
 * created without a template, and faked services answer it: the list has two pages, the user
 * always confirms, and sending always fails.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { BasePageService } from '@app/services/base-page.service';
import { Orders } from '@app/services/orders';
import { Paging } from '@app/services/request/readers';
import { TaskService } from '@app/services/task.service';
import { DelTaskPage } from './delete-task.page';

it('keeps tasks selected and listed if they could not be deleted, also on the second page', async () => {
  // The ids count on across the pages. With 15 rows per page, page 2 holds (2 - 1) * 15 + 0 = 15
  // up to 29.
  const allTaskList = ({ pageIndex, pageSize }: Paging) => {
    const rows = Array.from({ length: pageSize }, (_, index) => ({ id: (pageIndex - 1) * pageSize + index }));
    return of({ rows, total: 2 * pageSize });
  };
  const deleteTasks = vi.fn();
  const feedback = {
    confirm: () => Promise.resolve(true),
    send: () => Promise.resolve(false),
    toast: vi.fn(),
    wayBack: vi.fn(),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: TaskService, useValue: { allTaskList, deleteTasks } },
      { provide: BasePageService, useValue: feedback },
      { provide: Orders, useValue: feedback },
      { provide: RangeCalendarService, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new DelTaskPage());
  page.ngOnInit();
  await page.pages.more();
  page.tick(page.list.at(-1)!);
  // The second attempt sends the same id only if the row is still listed and still ticked after
  // the first one has failed.
  await page.alertDeleteTip();
  await page.alertDeleteTip();
  expect(deleteTasks.mock.calls).toEqual([[[29]], [[29]]]);
});
