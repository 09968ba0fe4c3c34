import { Directive, inject } from '@angular/core';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { CccfService } from '@app/services/cccf.service';

const pullTime = 800;

/** Base class of the screens for the last certification label. The texts come from an external service and are shown unchanged. */
@Directive()
export abstract class LabelProducts {
  protected readonly cccfService = inject(CccfService);

  /** Only ends the gesture: there is nothing to reload. */
  doRefresh({ target }: GestureEvent): void {
    setTimeout(() => target.complete(), pullTime);
  }
}
