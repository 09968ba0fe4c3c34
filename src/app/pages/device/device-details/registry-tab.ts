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

const groupSize = 20;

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
  private grouped: { rows?: T[]; groups: T[][] } = { groups: [] };

  constructor(readonly source: TabSource<T, Q>) {
    this.searchType = source.kinds[0];
    this.pages = new PagedList<T, Q>({ load: source.load, query: () => this.query() });
  }

  /** Its rows, so many together as are drawn together. */
  get groups(): T[][] {
    const { rows } = this.pages;
    if (rows !== this.grouped.rows) {
      const count = Math.ceil(rows.length / groupSize);
      const groups = Array.from({ length: count }, (_, index) => rows.slice(index * groupSize, (index + 1) * groupSize));
      this.grouped = { rows, groups };
    }
    return this.grouped.groups;
  }

  private query(): Q {
    const { deviceStatus, deviceTypeIds, buildingFloorIds, searchType, text } = this;
    const asked = buildParams({ deviceStatus, deviceTypeIds, buildingFloorIds, [searchType.field]: text });
    return { ...this.source.common, ...asked } as object as Q;
  }
}
