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
  /** Parameters that all queries have in common. */
  common: Partial<Q>;
}

/** List of either the devices or the check points, with its own filters and search. */
export class RegistryTab<T, Q extends RegistryQuery = RegistryQuery> {
  deviceStatus?: RegistryStatus;
  deviceTypeIds: number[] = [];
  buildingFloorIds: number[] = [];
  searchType: SearchKind;
  /** Scroll position in pixels when the user switched to the other list. */
  scrolledTo = 0;
  readonly pages: PagedList<T, Q>;
  /** Last search text, by the field that was searched. Selecting another field has no effect until the next search. */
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
