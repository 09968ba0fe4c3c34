/*
 * Loads the figures of the home page and turns them into cards. A reply passes through
 * takeHomeData, which fills the shared cards and then stores the raw figures; lastHomeData fills
 * the same cards from storage until a reply arrives. Figures and pictures share one storage entry,
 * marked with user and project, and recall ignores it when either differs.
 */
import { Injectable, inject } from '@angular/core';
import { LocalStorageService } from '@app/platform/local-storage';
import { BackendService } from './request/backend.service';
import { list, picked, record } from './request/readers';
import { ObjectReply, forgetNulls, isNothing } from './request/reply-envelope';
import { HomeCards, createHomeCards } from './home-cards';
import { Project } from './session/signed-in-state';

/** The numbers of one module on the home page, by field name. */
export interface HomeModuleCount {
  modelIndex?: number;
  [key: string]: number | null | undefined;
}

export interface HomeData {
  homeData?: HomeModuleCount[];
  /** Ids of the selected modules, separated by ",". */
  appHomeModule?: string;
}

/** The data that the home page last showed. */
interface RememberedHome {
  userId: number;
  projectId: number | '';
  homeData: HomeModuleCount[];
  pictures: string[];
}

const homeDataUrl = '/project/findAppHomeUserProjectData';
const rememberedKey = 'home';

@Injectable({ providedIn: 'root' })
export class HomeService extends BackendService {
  readonly getProjectList = this.operation('baseUrl2', '/project/findByPassProjectList', list<Project, void>(), {
    method: 'GET',
    failed: 'throw',
  });
  /**
   * An empty envelope counts as an empty list and hides all cards. A reply without a list makes
   * takeHomeData throw, and the result is then {}.
   */
  readonly loadHomeData = this.operation(
    'baseUrl2',
    homeDataUrl,
    picked<object | void, Partial<HomeCards>, ObjectReply<HomeData>>(
      (envelope) => this.takeHomeData(isNothing(envelope) ? [] : envelope.object?.homeData),
      {},
    ),
    { inProject: true },
  );
  /**
   * Asks the same URL as loadHomeData, but leaves the cards and the stored figures alone.
   */
  readonly loadHomeModule = this.operation('baseUrl2', homeDataUrl, record<HomeData, void>(), { inProject: true });
  private readonly storage = inject(LocalStorageService);
  /** The cards are created once, and each response changes them in place. */
  private readonly cards = createHomeCards();

  /** Returns the last stored numbers of the current project, which are shown until newer ones are loaded. */
  lastHomeData(): Partial<HomeCards> {
    const { homeData } = this.recall();
    // Older versions of the app also stored invalid replies.
    return Array.isArray(homeData) ? this.generateCountArr(homeData) : {};
  }

  lastPictures(): string[] {
    return this.recall().pictures ?? [];
  }

  rememberPictures(pictures: string[]): void {
    this.remember({ pictures });
  }

  /**
   * Returns the same object on each call, so a result handed out earlier changes too. If two
   * entries name the same module, the later one replaces all counts of the earlier one.
   */
  generateCountArr(homeData: HomeModuleCount[]): HomeCards {
    const { topCounts, iotCounts, fireAlarm, veryEarly, eyeAndElectricalCounts } = this.cards;
    const monitoring = [...iotCounts, fireAlarm, veryEarly, ...eyeAndElectricalCounts];
    const all = [...topCounts, ...monitoring];
    all.forEach((card) => (card.show = false));
    for (const entry of homeData) {
      // A missing modelIndex becomes NaN, which equals no id, so the entry is skipped.
      const card = all.find(({ id }) => id === Number(entry.modelIndex));
      if (!card) continue;
      card.show = true;
      // One known figure is enough for the others to count as 0: { modelIndex: 15, toBeAssigned: 3
      // } gives 3 and 0, while { modelIndex: 15 } gives "-" twice.
      const isKnown = card.counts.some(({ key }) => entry[key] !== undefined);
      card.counts.forEach((figure) => (figure.count = isKnown ? Number(entry[figure.key]) || 0 : '-'));
    }
    // "-" is not 0 either, so a monitoring card without figures is marked as well. Hidden cards
    // keep their earlier counts, so fault has a meaning only together with show.
    monitoring.forEach((card) => (card.fault = card.counts.some(({ count }) => count !== 0)));
    return this.cards;
  }

  private takeHomeData(homeData?: HomeModuleCount[]): HomeCards {
    if (!Array.isArray(homeData)) throw new Error('No home data in the reply');
    const cards = this.generateCountArr(homeData);
    // Stored after the cards are filled, so that a list that makes this fail is not remembered.
    this.remember({ homeData });
    return cards;
  }

  private recall(): Partial<RememberedHome> {
    const home: Partial<RememberedHome> = forgetNulls(JSON.parse(this.storage.get(rememberedKey) ?? '{}') as object);
    return home.userId === this.state.user.id && home.projectId === this.state.projectId ? home : {};
  }

  /**
   * Merges with what recall returns, so new pictures keep the stored figures of the same user and
   * project. After a change of either, recall returns {} and the old entry is replaced entirely.
   */
  private remember(news: Partial<RememberedHome>): void {
    const { user, projectId } = this.state;
    this.storage.set(rememberedKey, JSON.stringify({ ...this.recall(), ...news, userId: user.id, projectId }));
  }
}
