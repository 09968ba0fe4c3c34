/*
 * Tests the check point screen of a stored work order without rendering its template. A helper
 * builds the page with fake navigation, messages and storage, and calls the view hooks by hand.
 * Codes are then pushed through the real events service, and the tests compare the opened routes
 * and shown messages, which the fakes collect in two shared arrays.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController, provideIonicAngular } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { DownloadStore } from '@app/services/offline/download-store';
import { CheckResult, OfflineCheckPoint, TaskStatus } from '@app/services/task';
import { OfflineDeviceListPage } from './device-list.page';

/**
 * Fills only the fields these tests need, hence the cast. The code follows from the id: id 2 gives
 * QR2.
 */
const point = (checkPointId: number, taskCheckPointStatus: CheckResult, checked?: boolean) =>
  ({
    checkPointId,
    qrNo: `QR${checkPointId}`,
    checkPointName: `机房${checkPointId}`,
    taskCheckPointStatus,
    checked,
  }) as OfflineCheckPoint;

/**
 * Two points are undetected, one has a fault and one is normal. Only point 3 is marked as checked,
 * which differs from merely having a result, as point 2 does.
 */
const tcpList = [
  point(1, CheckResult.Undetected),
  point(2, CheckResult.Fault),
  point(3, CheckResult.Normal, true),
  point(4, CheckResult.Undetected),
];

describe('OfflineDeviceListPage', () => {
  const opened: unknown[][] = [];
  const messages: string[] = [];
  const update = vi.fn();
  let events: EventsService;

  /** `early` is called as soon as the screen accepts codes. */
  const open = async (taskStatus: TaskStatus, early?: () => void) => {
    // The stored checkedCount of 1 deliberately differs from the two points that have a result, so
    // the tests can tell a stored number from a recount.
    const task = { id: 9, taskStatus, checkPointNum: 4, checkedCount: 1 };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ id: '9' }) } } },
        { provide: NavController, useValue: { navigateForward: async (route: unknown[]) => opened.push(route) } },
        { provide: BasePageService, useValue: { toast: async ({ message }: { message: string }) => messages.push(message) } },
        { provide: DownloadStore, useValue: { current: () => ({ package: async () => ({ task, tcpList }), update }) } },
      ],
    });
    events = TestBed.inject(EventsService);
    // The class fields call inject, so the page can only be constructed inside an injection
    // context.
    const page = TestBed.runInInjectionContext(() => new OfflineDeviceListPage());
    page.ionViewWillEnter();
    page.ionViewDidEnter();
    // Runs before the first await, so the stored package cannot have arrived yet.
    early?.();
    await vi.waitFor(() => expect(page.dataLoaded).toBe(true));
    return page;
  };
  // Returns undefined if nobody has answered yet, either because no screen listens or because the
  // code is still waiting. False means that a screen looked and found nothing.
  const read = (code: string) => {
    let answer: boolean | undefined;
    events.observer?.next({ code, resolve: (found: boolean) => (answer = found) });
    return answer;
  };

  // The arrays are emptied in place because the fakes keep references to them.
  beforeEach(() => [opened, messages].forEach((list) => (list.length = 0)));

  it('opens a scanned check point according to its state, regardless of the filters', async () => {
    const page = await open(TaskStatus.Executing);
    // This filter hides points 1 and 2, yet their codes must still open them below.
    page.setTaskStatus(CheckResult.Normal);
    await vi.waitFor(() => expect(page.isLoading).toBe(false));
    // QR3 is answered with true because it exists, although it opens nothing. The lower-case qr1
    // fails because codes are compared exactly, unlike searches.
    expect(['QR1', 'QR2', 'QR3', 'qr1', ''].map(read)).toEqual([true, true, true, false, false]);
    expect(opened).toEqual([
      ['/offline-inspect', 9, 1],
      ['/offline-patrol-record', 9, 2, TaskStatus.Executing],
    ]);
    expect(messages).toEqual(['该设备已检', '该任务中不存在此二维码', '该任务中不存在此二维码']);
    // A tap opens only the record of point 2. Point 3 is checked and stays silent, and the
    // undetected points 1 and 4 each ask for a scan.
    tcpList.forEach((row) => page.goView(row));
    expect(opened).toHaveLength(3);
    expect(messages.slice(3)).toEqual(['请扫码进行设备巡查', '请扫码进行设备巡查']);
  });

  it('does not open the inspection form for a submitted work order', async () => {
    const page = await open(TaskStatus.CheckPending);
    read('QR1');
    page.goView(tcpList[0]);
    // An undetected point has no record to show, and the order no longer accepts inspections, so
    // scan and tap both do nothing.
    expect([opened, messages]).toEqual([[], []]);
    // Fits the stored count of 1 out of 4, not the two points that have a result.
    expect(page.completionRate).toBe('25%');
  });

  it('counts all check points, and searches names and codes regardless of upper and lower case', async () => {
    const page = await open(TaskStatus.Executing);
    page.search({ target: { value: 'qR2' } } as unknown as Event);
    await vi.waitFor(() => expect(page.list).toEqual([tcpList[1]]));
    // The search leaves one row in the list, but the counters still cover all four points.
    expect(page.task).toMatchObject({ noCheckedCount: 2, faultCount: 1, normalCount: 1 });
    // One fault and one normal result make 2 checked points, and 1 fault out of 4 points makes 25.
    expect(update).toHaveBeenLastCalledWith(9, expect.objectContaining({ checkedCount: 2, faultRate: 25 }));
  });

  it('handles a code only after the check points are loaded', async () => {
    const early = vi.fn(() => ['QR1', 'QR9'].map(read));
    await open(TaskStatus.Executing, early);
    // Both codes are still waiting at this moment, so neither has an answer. They are handled in
    // their order of arrival after loading.
    expect(early).toHaveReturnedWith([undefined, undefined]);
    expect(opened).toEqual([['/offline-inspect', 9, 1]]);
    expect(messages).toEqual(['该任务中不存在此二维码']);
  });

  it('receives codes while it is visible or covered by the scanner', async () => {
    const page = await open(TaskStatus.Executing);
    // The fake navigation returns the new length of the array, which is truthy, so the page takes
    // the scanner as opened and keeps its subscription for the next leave only.
    await page.goScanPage();
    page.ionViewWillLeave();
    expect(read('QR1')).toBe(true);
    page.ionViewWillEnter();
    page.ionViewWillLeave();
    expect(read('QR1')).toBeUndefined();
  });
});
