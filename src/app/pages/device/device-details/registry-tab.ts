import { Observable } from 'rxjs';
import { PagedList } from '@app/components/lists/paged-list';
import { SearchKind } from '@app/kinds/device-kind';
import { RegistryStatus } from '@app/services/device';
import { RegistryQuery } from '@app/services/device.service';
import { PageReply, Paging } from '@app/services/request/readers';
import { buildParams } from '@app/services/utilities';
import { RegistrySide } from '../registry-side';

interface TabSource<T, Q extends RegistryQuery> {
  side: RegistrySide;
  kinds: SearchKind[];
  load: (query: Q & Paging) => Observable<PageReply<T>>;
  /** What each query holds. */
  common: Partial<Q>;
}

/** One of the two lists of the registry, with filters and a search of its own. */
export class RegistryTab<T, Q extends RegistryQuery = RegistryQuery> {
  deviceStatus?: RegistryStatus;
  deviceTypeIds: number[] = [];
  buildingFloorIds: number[] = [];
  searchType: SearchKind;
  /** How far down the user was when he went to the other list, in pixels. */
  scrolledTo = 0;
  readonly pages: PagedList<T, Q>;
  /** The text that was searched for, under the field that was chosen then: another choice searches nothing yet. */
  private searched: Record<string, string> = {};

  constructor(readonly source: TabSource<T, Q>) {
    this.searchType = source.kinds[0];
    this.pages = new PagedList<T, Q>({ load: source.load, query: () => this.query() });
  }

  search(text: string): void {
    this.searched = { [this.searchType.field]: text };
    void this.pages.renew('search');
  }

  private query(): Q {
    const { deviceStatus, deviceTypeIds, buildingFloorIds, searched } = this;
    const asked = buildParams({ deviceStatus, deviceTypeIds, buildingFloorIds, ...searched });
    return { ...this.source.common, ...asked } as object as Q;
  }
}
