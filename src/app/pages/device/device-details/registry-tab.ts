import { Observable } from 'rxjs';
import { PagedList } from '@app/components/lists/paged-list';
import { SearchKind } from '@app/kinds/device-kind';
import { CheckPointAndDeviceReport, RegistryStatus } from '@app/services/device';
import { RegistryQuery } from '@app/services/device.service';
import { PageReply, Paging } from '@app/services/request/readers';
import { buildParams } from '@app/services/utilities';

type Counts = Record<'normal' | 'total' | 'exception', keyof CheckPointAndDeviceReport>;

interface TabSource<T, Q extends RegistryQuery> {
  /** What its rows are. */
  word: string;
  counts: Counts;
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
  text = '';
  /** How far down the user was when he went to the other list, in pixels. */
  scrolledTo = 0;
  readonly pages: PagedList<T, Q>;

  constructor(readonly source: TabSource<T, Q>) {
    this.searchType = source.kinds[0];
    this.pages = new PagedList<T, Q>({ load: source.load, query: () => this.query() });
  }

  private query(): Q {
    const { deviceStatus, deviceTypeIds, buildingFloorIds, searchType, text } = this;
    const asked = buildParams({ deviceStatus, deviceTypeIds, buildingFloorIds, [searchType.field]: text });
    return { ...this.source.common, ...asked } as object as Q;
  }
}
