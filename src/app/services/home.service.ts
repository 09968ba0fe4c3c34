import { Injectable, inject } from '@angular/core';
import { LocalStorageService } from '../platform/local-storage';
import { BackendService, Operation } from './backend/backend.service';
import { ListReply, ObjectReply } from './backend/reply-envelope';
import { HomeCards, createHomeCards } from './home-cards';
import { Project } from './signed-in-state';

/** The figures of one module that the user chose for his home page, by field name. */
export interface HomeModuleCount {
  modelIndex?: number;
  [key: string]: number | null | undefined;
}

export interface HomeData {
  homeData?: HomeModuleCount[];
  /** Ids of the chosen modules, joined by ",". */
  appHomeModule?: string;
}

interface RememberedFigures {
  userId?: number;
  projectId: number | '';
  homeData: HomeModuleCount[];
}

const homeDataUrl = '/project/findAppHomeUserProjectData';
const rememberedKey = 'homeData';

/** The data of the home page, and the cards that show it. */
@Injectable({ providedIn: 'root' })
export class HomeService extends BackendService {
  readonly getProjectList: Operation<void, Project[]> = this.operation('baseUrl2', '/project/findByPassProjectList', {
    method: 'GET',
    pick: (reply: ListReply<Project>) => reply.listObj ?? [],
    refused: [],
    always: true,
    failed: 'throw',
  });
  readonly loadHomeData: Operation<object, Partial<HomeCards>> = this.operation('baseUrl2', homeDataUrl, {
    body: (extra) => ({ projectId: this.state.projectId, ...extra }),
    pick: (reply: ObjectReply<HomeData>): Partial<HomeCards> => this.takeHomeData(reply.object?.homeData),
    refused: {},
    always: true,
  });
  readonly loadHomeModule: Operation<void, HomeData | undefined> = this.operation('baseUrl2', homeDataUrl, {
    body: () => ({ projectId: this.state.projectId }),
    pick: (reply: ObjectReply<HomeData>) => reply.object,
    refused: undefined,
    always: true,
  });
  private readonly storage = inject(LocalStorageService);
  /** Created once; each load rewrites them in place. */
  private readonly cards = createHomeCards();

  /** What the user last saw of the current project, also in an earlier run: shown until newer figures arrive. */
  lastHomeData(): Partial<HomeCards> {
    const { userId, projectId, homeData } = JSON.parse(this.storage.get(rememberedKey) ?? '{}') as Partial<RememberedFigures>;
    const isCurrent = homeData && userId === this.state.user.id && projectId === this.state.projectId;
    return isCurrent ? this.generateCountArr(homeData) : {};
  }

  generateCountArr(homeData: HomeModuleCount[]): HomeCards {
    const { topCounts, iotCounts, fireAlarm, veryEarly, eyeAndElectricalCounts } = this.cards;
    const monitoring = [...iotCounts, fireAlarm, veryEarly, ...eyeAndElectricalCounts];
    const all = [...topCounts, ...monitoring];
    all.forEach((card) => (card.show = false));
    for (const entry of homeData) {
      const card = all.find(({ id }) => id === entry.modelIndex);
      if (!card) continue;
      card.show = true;
      card.counts.forEach((figure) => (figure.count = entry[figure.key] || 0));
    }
    monitoring.forEach((card) => (card.fault = card.counts.some(({ count }) => count !== 0)));
    return this.cards;
  }

  private takeHomeData(homeData?: HomeModuleCount[]): HomeCards {
    if (!homeData) throw new Error('No home data in the reply');
    const figures: RememberedFigures = { userId: this.state.user.id, projectId: this.state.projectId, homeData };
    this.storage.set(rememberedKey, JSON.stringify(figures));
    return this.generateCountArr(homeData);
  }
}
