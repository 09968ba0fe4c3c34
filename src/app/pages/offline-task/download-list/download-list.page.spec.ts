/*
 * Tests the list of offered work orders and the list of downloads together, because both follow
 * the same downloads. The backend is a fake that records each request with a Subject, so a test
 * decides when progress, replies and completion arrive. The fake store is an array that can be
 * switched to fail as if the storage were full.
 */
import { HttpEvent, HttpEventType, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { DownloadStore } from '@app/services/offline/download-store';
import { Task } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadDetailPage } from '@app/pages/offline-task/download-detail/download-detail.page';
import { DownloadListPage } from './download-list.page';

/**
 * Builds equal but separate objects for the same id, so the expectations below compare by value.
 */
const order = (id: number) => ({ id, taskName: `工单${id}`, taskType: 0, taskStatus: 1 }) as Task;

describe('downloads', () => {
  let onPhone: Task[];
  let full: boolean;
  let requests: { id: number; projectId: number; events: Subject<HttpEvent<unknown>> }[];
  const showToast = vi.fn();

  // Creates a page without its template, so ngOnInit is called by hand to start the first load.
  const open = async <T extends DownloadListPage | DownloadDetailPage>(type: new () => T): Promise<T> => {
    const page = TestBed.runInInjectionContext(() => new type());
    page.ngOnInit();
    await vi.waitFor(() => expect(page.dataLoaded).toBe(true));
    return page;
  };
  const names = ({ list }: { list: Task[] }) => list.map(({ taskName }) => taskName);
  // The index is the position in the list of requests, not the id of a work order.
  const progress = (index: number, loaded: number, total?: number) =>
    requests[index].events.next({ type: HttpEventType.DownloadProgress, loaded, total });
  const answer = async (index: number, body: object) => {
    requests[index].events.next(new HttpResponse({ body }));
    requests[index].events.complete();
    // Waits for a timer, so that all pending promise callbacks run first. By then the page has
    // processed the reply, and downloadAll has requested the next order.
    await new Promise((resolve) => setTimeout(resolve));
  };
  // A reply counts as a success only with its object; the second test sends one without it and
  // expects a failure.
  const accepted = (id: number) => ({ status: 200, object: { task: order(id), tcpList: [] } });

  beforeEach(() => {
    // Work order 3 is on the phone from the start, so the lists below offer only 1, 2 and 4.
    [onPhone, full, requests] = [[order(3)], false, []];
    showToast.mockClear();
    const tasks = {
      owner: '725',
      projectId: 7,
      list: async () => onPhone,
      add: async (task: Task) => {
        if (full) throw new DOMException('full', 'QuotaExceededError');
        onPhone = [task, ...onPhone];
      },
    };
    const taskService = {
      getOfflineTaskList: () => of({ rows: [1, 2, 3, 4].map(order), total: 4 }),
      downloadOfflineTask: (id: number, projectId: number) => {
        requests.push({ id, projectId, events: new Subject() });
        return requests.at(-1)!.events;
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: BasePageService, useValue: { toast: showToast } },
        { provide: DownloadStore, useValue: { current: () => tasks } },
        { provide: TaskService, useValue: taskService },
      ],
    });
  });

  it('are only offered for work orders that are not on the phone', async () => {
    const page = await open(DownloadListPage);
    // The total stays at 4, as the backend reported it, although one row is filtered out.
    expect([names(page), page.totalCount]).toEqual([['工单1', '工单2', '工单4'], 4]);
    void page.downTask(page.list[1]);
    // 1 of 8 is 12.5 percent, which is rounded to 13%.
    progress(0, 1, 8);
    expect([page.list[1].downloading, page.percentDone]).toEqual([true, '13%']);
    // Without a total there is no percentage, so 1,500,000 bytes are shown as 1.5M.
    progress(0, 1_500_000);
    expect(page.percentDone).toBe('1.5M');
    await answer(0, accepted(2));
    expect(names(page)).toEqual(['工单1', '工单4']);
    expect(onPhone).toEqual([order(2), order(3)]);
  });

  it('continue with the next work order after an error', async () => {
    const page = await open(DownloadListPage);
    const all = page.downloadAll();
    // The three downloads fail in different ways: an error status, a reply without a work order,
    // and a full storage.
    await answer(0, { status: 500 });
    await answer(1, { status: 200 });
    full = true;
    await answer(2, accepted(4));
    await all;
    expect(requests).toMatchObject([1, 2, 4].map((id) => ({ id, projectId: 7 })));
    // All three rows remain and are neither downloading nor stored, so the user can try them
    // again.
    expect(page.list.map(({ downloading, stored }) => [downloading, stored])).toEqual(Array(3).fill([false, false]));
    expect(showToast).toHaveBeenCalledOnce();
  });

  it('run only once, also if other screens are opened', async () => {
    const left = await open(DownloadListPage);
    void left.downTask(left.list[0]);
    const page = await open(DownloadListPage);
    // The new page already shows this row as downloading, so the call returns without a second
    // request.
    void page.downTask(page.list[0]);
    const details = await open(DownloadDetailPage);
    progress(0, 1, 2);
    expect([page.percentDone, details.percentDone]).toEqual(['50%', '50%']);
    await answer(0, accepted(1));
    expect(requests).toHaveLength(1);
    // The finished order leaves the list of offers but stays in the list of downloads, where it is
    // marked as stored.
    expect([names(page), names(details)]).toEqual([['工单2', '工单4'], ['工单1']]);
    expect(details.list[0].stored).toBe(true);
  });
});
