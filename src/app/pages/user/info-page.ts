import { Directive } from '@angular/core';
import { InfoDetailPage } from '@app/components/ui/info-detail/info-detail-page';

/** Base class of the screens whose text and title are maintained in the backend. */
@Directive()
export abstract class InfoPage extends InfoDetailPage {
  protected abstract readonly typeCode: string;
  /** Title while loading, or if the backend has none. */
  protected abstract readonly defaultTitle: string;

  override get title(): string {
    return this.info?.title || this.defaultTitle;
  }

  protected query() {
    return { typeCode: this.typeCode };
  }
}
