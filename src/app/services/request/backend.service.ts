import { HttpClient, HttpContext, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, catchError, defer, map, of, switchMap, tap, throwError } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from '@app/services/base-page.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { BaseUrl, environment } from '../../../environments/environment';
import { HttpErrorHandler } from './http-error-handler';
import { formHttpOptions, orderTimeout, requestTimeout, sentOnce, timeLimit } from './http-options';
import { Missing, Reader, Unanswered, isMissing, read, reply } from './readers';
import { Reasons, connectionError } from './reasons';
import { ReplyEnvelope, forgetNulls, isRefused, nothing } from './reply-envelope';

/** Sends a request. If the query is undefined, null or '', it emits an empty result without a request. */
export type Operation<Q, R> = (query?: Q) => Observable<R>;

export interface OperationOptions<Q, B extends object = object> {
  method?: 'GET' | 'POST';
  /** Creates the request body from the query. By default, the query itself is sent. */
  body?: (query: Q) => B;
  /**
   * Whether to add the id of the current project to the body. By default, it is added if the path contains {projectId}.
   */
  inProject?: boolean;
  /** Whether to send the request even if the query is empty. */
  always?: boolean;
  /** Emits failed requests as errors, and rejected ones as `Missing` errors, without a message to the user. */
  failed?: 'throw';
  /** Never repeats the request automatically, because the backend may have executed it. */
  once?: boolean;
  /** Time limit without progress in ms, if the default timeout is too short. */
  timeout?: (query: Q) => number;
}

interface InternalOptions<Q> extends OperationOptions<Q> {
  isOrder?: true;
}

const projectPlace = '{projectId}';
/** Without a connection (status 0) or after a gateway error, the backend may have executed the request. */
const mayBeExecuted = ({ status }: HttpErrorResponse) => [0, 502, 504].includes(status);
const isEmptyQuery = (query: unknown) => query === undefined || query === null || query === '';

/** Base class of the services that call the backend. Each request is a property created by `operation` or `order`. */
export abstract class BackendService {
  protected readonly http = inject(HttpClient);
  protected readonly state = inject(SignedInState);
  protected readonly basePageService = inject(BasePageService);
  private readonly network = inject(NetworkService);
  private readonly reasons = inject(Reasons);
  private readonly errorHandler = inject(HttpErrorHandler);
  protected readonly handleError = this.errorHandler.createHandleError();

  /**
   * Creates a function that sends a request. {projectId} in the path is replaced by the project id of the query or, by
   * default, of the current project.
   */
  protected operation<Q, R>(
    base: BaseUrl,
    path: string,
    reader: Reader<Q, R>,
    options: OperationOptions<Q> & { failed: 'throw' },
  ): Operation<Q, Exclude<R, Missing>>;
  protected operation<Q, R>(base: BaseUrl, path: string, reader: Reader<Q, R>, options?: InternalOptions<Q>): Operation<Q, R>;
  protected operation<Q, R>(
    base: BaseUrl,
    path: string,
    reader: Reader<Q, R>,
    options: InternalOptions<Q> = {},
  ): Operation<Q, R> {
    const { isOrder, once = isOrder ?? false } = options;
    const inProject = options.inProject ?? path.includes(projectPlace);

    return (...given) => {
      const [query] = given;
      if (given.length && isEmptyQuery(query) && !options.always) return of(read(reader, nothing));
      const asked = options.body ? options.body(query as Q) : ((query ?? {}) as object);
      const request = inProject && !Array.isArray(asked) ? { projectId: this.state.projectId, ...asked } : asked;
      const { projectId = this.state.projectId } = { ...(query as object), ...request } as { projectId?: number | '' };
      const url = environment[base] + path.replace(projectPlace, String(projectId));
      const timeout = options.timeout?.(query as Q) ?? (isOrder ? orderTimeout : requestTimeout);
      const context = new HttpContext().set(sentOnce, once).set(timeLimit, timeout);
      const result = this.send(url, request, options.method, context).pipe(
        tap({ next: (envelope) => this.reasons.note(envelope), error: () => this.reasons.note() }),
        map((told) => {
          const envelope = forgetNulls(told ?? {});
          const answer = read(reader, envelope);
          const isMissed = isRefused(envelope) && (answer === undefined || isMissing(answer));
          if (isMissed && options.failed !== 'throw') this.reasons.show(this.reasons.latest);
          return answer;
        }),
      );
      if (options.failed === 'throw') {
        const error = (failure: HttpErrorResponse) => void this.errorHandler.askToSignIn(failure);
        return result.pipe(
          tap({ error }),
          switchMap((answer) => (isMissing(answer) ? throwError(() => answer) : of(answer))),
        );
      }
      // The body tells `Orders` whether two orders are the same.
      if (isOrder) return Object.assign(this.sendOrder(result), { body: request });
      return result.pipe(catchError((failure: HttpErrorResponse) => this.handleError(`${base}${path}`, reader.failed)(failure)));
    };
  }

  /**
   * Creates a function that changes data: the request is sent only once and has a longer timeout. Without a response it
   * emits `Unanswered` and shows no message, so that `Orders` can first check whether the backend has executed it.
   *
   * `B` is the type of the body, with all fields that the backend expects: what is left out may be deleted there. Without
   * it, the function can't be called. `Q` is the parameter, if `options.body` creates the body from something else.
   */
  protected order<B extends object = never, Q = B, E extends ReplyEnvelope = ReplyEnvelope>(
    base: BaseUrl,
    path: string,
    options: OperationOptions<Q, B> = {},
  ): Operation<Q, E> {
    return this.operation(base, path, reply<Q, E>(), { ...options, isOrder: true });
  }

  /** Emits a result for a failed request, too. */
  private sendOrder<R>(request: Observable<R>): Observable<R> {
    return defer(() => {
      const sentAt = Date.now();
      const { connected } = this.network;
      const replyTo = (failure: HttpErrorResponse): ReplyEnvelope => {
        if (this.errorHandler.askToSignIn(failure)) return {};
        const isLost = connected && mayBeExecuted(failure);
        return isLost ? new Unanswered(sentAt) : { status: failure.status, msg: connectionError };
      };
      return request.pipe(catchError((failure: HttpErrorResponse) => of(replyTo(failure) as R)));
    });
  }

  private send(url: string, request: object, method: OperationOptions<never>['method'], context: HttpContext) {
    return method === 'GET'
      ? this.http.get<ReplyEnvelope>(url, { params: new HttpParams({ fromObject: { ...request } }), ...formHttpOptions, context })
      : this.http.post<ReplyEnvelope>(url, request, { ...formHttpOptions, context });
  }
}
