import { HttpClient, HttpContext, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, catchError, map, of, timeout } from 'rxjs';
import { BaseUrl, environment } from '../../../environments/environment';
import { SignedInState } from '@app/services/session/signed-in-state';
import { HttpErrorHandler } from './http-error-handler';
import { formHttpOptions, patience, sentOnce } from './http-options';
export { patience };
import { ReplyEnvelope, isSuccess } from './reply-envelope';

export type Operation<Q, R> = (query?: Q) => Observable<R>;

export interface OperationOptions<Q, R, E extends ReplyEnvelope> {
  method?: 'GET' | 'POST';
  /** The project that the path names, where it need not be the current one. */
  projectId?: (query: Q) => number | undefined;
  /** The request made from the query; without it the query itself is sent. */
  body?: (query: Q) => object;
  /** What an accepted reply gives; without it the caller gets the whole reply. */
  pick?: (reply: E) => R;
  /** What a reply without status 200 gives, where `pick` is set. */
  refused?: NoInfer<R>;
  /** What a missing query gives, without a request: by default what a refusal gives. */
  missing?: NoInfer<R>;
  /** Sent without a query too. */
  always?: boolean;
  /** What a failed request gives after its toast, by default what a refusal gives; 'throw' leaves it to the caller. */
  failed?: NoInfer<R> | 'throw';
  /** How many milliseconds the reply may take; without it as long as the network lets it. */
  within?: number;
  /** Not sent again by itself when it failed: the backend would take what it has got already for something new. */
  once?: boolean;
}

/** Base of the services that speak to the backend: each of their operations is one entry of a table. */
export abstract class BackendService {
  protected readonly http = inject(HttpClient);
  protected readonly state = inject(SignedInState);
  protected readonly handleError = inject(HttpErrorHandler).createHandleError();

  /** `path` may hold the placeholder {projectId} for the current project. */
  protected operation<Q = object, R = ReplyEnvelope, E extends ReplyEnvelope = ReplyEnvelope>(
    base: BaseUrl,
    path: string,
    options: OperationOptions<Q, R, E> = {},
  ): Operation<Q, R> {
    const { pick, body, always = false, method = 'POST', within, once = false } = options;
    const refused = ('refused' in options ? options.refused : {}) as R;
    const missing = options.missing ?? refused;
    const failed = options.failed ?? refused;

    return (query) => {
      if (!always && (query === undefined || query === null || query === '')) return of(missing);
      const url =
        environment[base] + path.replace('{projectId}', String(options.projectId?.(query as Q) ?? this.state.projectId));
      const request = body ? body(query as Q) : (query ?? {});
      const reply =
        method === 'GET'
          ? this.http.get<E>(url, { params: new HttpParams({ fromObject: { ...request } }), ...formHttpOptions })
          : this.http.post<E>(url, request, { ...formHttpOptions, context: new HttpContext().set(sentOnce, once) });
      const result = (within ? reply.pipe(timeout(within)) : reply).pipe(map((envelope) => read(envelope ?? ({} as E))));
      return failed === 'throw'
        ? result
        : result.pipe(catchError((failure: HttpErrorResponse) => this.handleError(`${base}${path}`, failed)(failure)));
    };

    function read(envelope: E): R {
      if (!pick) return envelope as unknown as R;
      return isSuccess(envelope) ? pick(envelope) : refused;
    }
  }
}
