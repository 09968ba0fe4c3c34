/*
 * Runs HomeService against the HTTP test backend and compares the visible cards as short texts.
 * The tests load replies or put figures into local storage, then check which cards appear and with
 * which numbers. Several load twice or switch the project or user, because the service reuses its
 * cards and remembers figures.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { HomeCards } from './home-cards';
import { HomeModuleCount, HomeService } from './home.service';
import { SignedInState } from './session/signed-in-state';

/** Returns the visible cards as "name: counts", with "!" if there is something to report. */
function shown({ topCounts = [], fireAlarm, iotCounts = [], veryEarly, eyeAndElectricalCounts = [] }: Partial<HomeCards>) {
  return [...topCounts, fireAlarm, ...iotCounts, veryEarly, ...eyeAndElectricalCounts]
    .filter((card) => card?.show)
    .map((card) => `${card!.name}: ${card!.counts.map(({ text, count }) => text + count).join(' ')}${card!.fault ? ' !' : ''}`);
}

describe('HomeService', () => {
  let service: HomeService;
  let state: SignedInState;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    service = TestBed.inject(HomeService);
    state = TestBed.inject(SignedInState);
    state.set('projectId', '3');
  });

  const load = (reply: object) => {
    // Starts as something other than {}, so that a test expecting {} fails if nothing is emitted.
    // The flush answers synchronously, so the cards are set before the return.
    let cards: Partial<HomeCards> = { topCounts: [] };
    service.loadHomeData().subscribe((loaded) => (cards = loaded));
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('/findAppHomeUserProjectData'))
      .flush(reply);
    return cards;
  };
  const loadCards = (...homeData: HomeModuleCount[]) => shown(load({ status: 200, object: { homeData } }));

  it.each<[string, HomeModuleCount[], string[]]>([
    ['a missing count is 0', [{ modelIndex: 15, toBeAssigned: 3 }], ['故障报修: 待指派3 审核中0']],
    ['a card without any count is not known to be normal', [{ modelIndex: 10 }], ['水压监测: 报警- 离线- 异常- !']],
    ['modules without a card are left out', [{ modelIndex: 17 }, { modelIndex: 0 }, {}], []],
    [
      'the later of two entries counts',
      [
        { modelIndex: 1, executing: 1 },
        { modelIndex: 1, toBeAudit: 2 },
      ],
      ['巡查工单: 执行中0 审核中2'],
    ],
    ['monitoring that reports', [{ modelIndex: 28, offLine: 2 }], ['声光报警: 报警0 离线2 !']],
  ])('%s', (_case, homeData, cards) => expect(loadCards(...homeData)).toEqual(cards));

  it('shows only what the newest data has', () => {
    // Module 4 is missing from the second reply, so its card has to be hidden again.
    loadCards({ modelIndex: 10, faultEvent: 2 }, { modelIndex: 4, fireSum: 1 });
    expect(loadCards({ modelIndex: 10, faultEvent: 0 })).toEqual(['水压监测: 报警0 离线0 异常0']);
  });

  // The second reply is successful but has no homeData, for which takeHomeData throws. The outcome
  // is the same as after a refusal.
  it.each([{ status: 500 }, { status: 200, object: {} }])('has no cards after the reply %j', (reply) => {
    loadCards({ modelIndex: 15 });
    expect(load(reply)).toEqual({});
  });

  // The extra brackets keep the list together as one argument, because it.each spreads a row that
  // is an array.
  it.each([[[null, { modelIndex: 15, audit: 4 }]], [{ modelIndex: 15 }]])('survives that %j was stored', (homeData) => {
    localStorage.setItem('home', JSON.stringify({ projectId: 3, homeData }));
    expect(shown(service.lastHomeData())).toEqual(Array.isArray(homeData) ? ['故障报修: 待指派0 审核中4'] : []);
  });

  it('remembers the last figures of this project and user only', () => {
    loadCards({ modelIndex: 15, audit: 4 });
    // Hides all the shared cards, so the figures expected next have to come from storage.
    service.generateCountArr([]);
    expect(shown(service.lastHomeData())).toEqual(['故障报修: 待指派0 审核中4']);
    state.set('projectId', '4');
    expect(service.lastHomeData()).toEqual({});
    // Back in the matching project, so that just the user differs.
    state.set('projectId', '3');
    state.set('user', JSON.stringify({ id: 9 }));
    expect(service.lastHomeData()).toEqual({});
  });
});
