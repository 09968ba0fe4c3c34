import { Directive, inject } from '@angular/core';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { CccfService } from '@app/services/cccf.service';

const pullTime = 800;

/** Shows what the last certification label named. The texts are the label service's: they are shown as they came. */
@Directive()
export abstract class LabelProducts {
  protected readonly cccfService = inject(CccfService);

  /** There is nothing newer to load. */
  doRefresh({ target }: GestureEvent): void {
    setTimeout(() => target.complete(), pullTime);
  }
}
