/*
 * Drives the role-based picker through its class, without rendering it. Each call of the mocked
 * `roleList` adds a subject to `replies`, so a test decides when and with what each request is
 * answered. Fake timers stand in for the search delay of 300 ms.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';
import { RoleUserGroup } from '@app/services/published-task';
import { ObjectReply } from '@app/services/request/reply-envelope';
import { TaskService } from '@app/services/task.service';
import { PeoplePickerModule } from './people-picker.module';
import { TaskSelectUserComponent } from './task-select-user.component';

const person = (userId: number) => ({ userId, userName: `p${userId}`, orgUserId: userId + 100 });
/**
 * Person 2 has two roles and the last role has no list of users. Each call builds new objects, so
 * a later reply never shares nodes with an earlier one.
 */
const groups = (): RoleUserGroup[] => [
  { id: 1, roleName: 'manager', userList: [person(1), person(2)] },
  { id: 2, roleName: 'guard', userList: [person(2), person(3)] },
  { id: 3, roleName: 'nobody' },
];

describe('people picker', () => {
  let replies: Subject<ObjectReply<RoleUserGroup[]>>[];
  const roleList = vi.fn((_query?: string) => {
    const reply = new Subject<ObjectReply<RoleUserGroup[]>>();
    replies.push(reply);
    return reply;
  });
  const close = vi.fn();

  function open(...chosen: number[]) {
    TestBed.configureTestingModule({
      imports: [PeoplePickerModule],
      providers: [
        { provide: TaskService, useValue: { roleList } },
        { provide: OverlayService, useValue: { close } },
      ],
    });
    const fixture = TestBed.createComponent(TaskSelectUserComponent);
    fixture.componentRef.setInput('data', chosen.map(person));
    // Called by hand, because without change detection Angular doesn't run it.
    fixture.componentInstance.ngOnInit();
    vi.advanceTimersByTime(0);
    return fixture.componentInstance;
  }
  const type = (picker: TaskSelectUserComponent, value: string) => picker.search({ target: { value } } as unknown as Event);
  const names = (picker: TaskSelectUserComponent) => picker.tree.rows().map(({ node }) => node.name);
  const ids = (picker: TaskSelectUserComponent) => picker.selected.map(({ userId }) => userId);

  beforeEach(() => {
    vi.useFakeTimers();
    // Starts at 0 again, so `replies[0]` is the first request of each test.
    replies = [];
  });
  afterEach(() => vi.useRealTimers());

  it('selects the initial people if they still exist, and returns each of them once', () => {
    const picker = open(2, 9);
    replies[0].next({ status: 200, object: groups() });
    expect(picker.tree.rows().map(({ ticked, total }) => [ticked, total])).toEqual([
      [1, 2],
      [1, 2],
      [0, 0],
    ]);
    picker.done();
    // Person 9 is in no role and is dropped. Person 2 is ticked in both, and the entry of the
    // later role is returned, hence `pid` 2.
    expect(close).toHaveBeenLastCalledWith([{ ...person(2), pid: 2, checked: true }]);
  });

  it('shows local matches first and then those of the backend, and keeps the selection', () => {
    const picker = open(1);
    replies[0].next({ status: 200, object: groups() });
    type(picker, 'P3');
    // The query is lowercased before matching. The total stays 4, since it counts person 2 once
    // per role and ignores the filter.
    expect([names(picker), picker.total]).toEqual([['guard', 'p3'], 4]);
    // Typing again within the delay cancels the request for the previous query, so `replies[1]`
    // belongs to this one.
    type(picker, '139');
    vi.advanceTimersByTime(300);
    expect(roleList.mock.calls.at(-1)).toEqual(['139']);
    replies[1].next({ object: [{ id: 4, roleName: 'guest', userList: [person(4)] }] });
    // Row 0 is the role and row 1 its person, 4. That person stays selected below, although the
    // full list doesn't contain them.
    picker.tree.tick(picker.tree.rows()[1].node);
    type(picker, '');
    expect([names(picker), ids(picker)]).toEqual([
      ['manager', 'guard', 'nobody'],
      [1, 4],
    ]);
  });

  it('adds the matches of the backend below the existing rows, and loads all people only once', () => {
    const picker = open(1);
    // Typed before the first reply, so no second load starts; the filter is applied once the
    // people arrive.
    type(picker, 'p2');
    replies[0].next({ status: 200, object: groups() });
    const shown = picker.tree.rows().map(({ node }) => node);
    expect([names(picker), ids(picker)]).toEqual([['manager', 'p2', 'guard', 'p2'], [1]]);
    vi.advanceTimersByTime(300);
    replies[1].next({ object: [{ id: 4, roleName: 'guest', userList: [person(4), person(2)] }, ...groups()] });
    // Compares the node objects themselves, because rows already on screen must be neither
    // replaced nor moved.
    expect(
      picker.tree
        .rows()
        .slice(0, 4)
        .every(({ node }, index) => node === shown[index]),
    ).toBe(true);
    expect(names(picker).slice(4)).toContain('p4');
    type(picker, '');
    vi.advanceTimersByTime(300);
    // One request for all people and one for the search; clearing the query reuses the loaded
    // people.
    expect(replies.length).toBe(2);
  });

  it('returns the initial selection if the people could not be loaded', () => {
    const picker = open(1);
    replies[0].next({});
    // Completing closes the subscription, which is what ends `isLoading`.
    replies[0].complete();
    expect([picker.isLoaded, picker.isLoading]).toEqual([false, false]);
    picker.leave();
    expect(close).toHaveBeenLastCalledWith([person(1)]);
    picker.loadPeople();
    vi.advanceTimersByTime(0);
    replies[1].next({ status: 200, object: groups() });
    expect(ids(picker)).toEqual([1]);
  });
});
