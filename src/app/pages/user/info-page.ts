import { Directive } from '@angular/core';
import { InfoDetailPage } from '@app/components/ui/info-detail/info-detail-page';

/** A text about the app, under the title that its editors gave it. */
@Directive()
export abstract class InfoPage extends InfoDetailPage {
  protected abstract readonly typeCode: string;
  /** Until there is one of the editors. */
  protected abstract readonly usualTitle: string;

  override get title(): string {
    return this.info?.title || this.usualTitle;
  }

  protected query() {
    return { typeCode: this.typeCode };
  }
}
