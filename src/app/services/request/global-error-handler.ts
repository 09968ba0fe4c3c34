import { HttpErrorResponse } from '@angular/common/http';
import { ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { EmptyError } from 'rxjs';
import { isMissing, missingBy } from './readers';
import { Reasons } from './reasons';

/** Error code of the router if the path of a screen contains undefined, because a row of a list has no id. */
const missingSegment = 4008;

/** Logs uncaught errors, and shows a message to the user if a request failed. */
@Injectable()
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    const cause = (error as { rejection?: unknown } | undefined)?.rejection ?? error;
    // The request was cancelled because the session has ended or the user has left the screen.
    if (cause instanceof EmptyError) return;
    if (cause instanceof HttpErrorResponse || isMissing(cause)) {
      console.error(isMissing(cause) ? 'A request was refused' : `A request failed with status ${cause.status}`);
      this.injector.get(Reasons).show(missingBy(cause).why);
    } else {
      console.error(cause);
      if ((cause as { code?: unknown } | undefined)?.code === missingSegment)
        this.injector.get(Reasons).show('数据不完整，无法打开');
    }
  }
}
