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

/** Asks the backend. What should name something but names nothing (no id, no query) gives an empty result without a request. */
export type Operation<Q, R> = (query?: Q) => Observable<R>;

export interface OperationOptions<Q> {
  method?: 'GET' | 'POST';
  /** The request made from the query; without it the query itself is sent. */
  body?: (query: Q) => object;
  /** Whether the body names the current project; unless told otherwise it does where the path does. */
  inProject?: boolean;
  /** Sent also when the query names nothing. */
  always?: boolean;
  /**
   * A failed request is left to the caller as an error, and a refused list or record as the `Missing` that it is, without a word to
   * the user.
   */
  failed?: 'throw';
  /** Not repeated automatically after a failure: the backend may have carried it out. */
  once?: boolean;
  /** Milliseconds without progress after which the request is given up, where the usual timeout is too short. */
  timeout?: (query: Q) => number;
}

interface InternalOptions<Q> extends OperationOptions<Q> {
  isOrder?: true;
}

const projectPlace = '{projectId}';
/** The connection broke, or a gateway answered in place of the backend. */
const mayHaveArrived = ({ status }: HttpErrorResponse) => [0, 502, 504].includes(status);
const namesNothing = (query: unknown) => query === undefined || query === null || query === '';

/** Base of the services that speak to the backend: each of their operations is one line of a table. */
export abstract class BackendService {
  protected readonly http = inject(HttpClient);
  protected readonly state = inject(SignedInState);
  protected readonly basePageService = inject(BasePageService);
  private readonly network = inject(NetworkService);
  private readonly reasons = inject(Reasons);
  private readonly errorHandler = inject(HttpErrorHandler);
  protected readonly handleError = this.errorHandler.createHandleError();

  /** A `path` with {projectId} asks for the project that the query names, else for the current one, in path and body. */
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
      if (given.length && namesNothing(query) && !options.always) return of(read(reader, nothing));
      const asked = options.body ? options.body(query as Q) : ((query ?? {}) as object);
      const request = inProject && !Array.isArray(asked) ? { projectId: this.state.projectId, ...asked } : asked;
      const { projectId = this.state.projectId } = { ...(query as object), ...request } as { projectId?: number | '' };
      const url = environment[base] + path.replace(projectPlace, String(projectId));
      const timeout = options.timeout?.(query as Q) ?? (isOrder ? orderTimeout : requestTimeout);
      const context = new HttpContext().set(sentOnce, once).set(timeLimit, timeout);
      const result = this.send(url, request, options.method, context).pipe(
        tap({ next: (envelope) => this.reasons.hear(envelope), error: () => this.reasons.hear() }),
        map((told) => {
          const envelope = forgetNulls(told ?? {});
          const answer = read(reader, envelope);
          const isMissed = isRefused(envelope) && (answer === undefined || isMissing(answer));
          if (isMissed && options.failed !== 'throw') this.reasons.tell(this.reasons.latest);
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
      if (isOrder) return this.sendOrder(result);
      return result.pipe(catchError((failure: HttpErrorResponse) => this.handleError(`${base}${path}`, reader.failed)(failure)));
    };
  }

  /**
   * An operation that changes data: sent once, with more time than a reading. Without a reply it emits `Unanswered` and shows no
   * message, so that `Orders` can first find out whether the backend has carried it out.
   */
  protected order<Q = object, E extends ReplyEnvelope = ReplyEnvelope>(
    base: BaseUrl,
    path: string,
    options: OperationOptions<Q> = {},
  ): Operation<Q, E> {
    return this.operation(base, path, reply<Q, E>(), { ...options, isOrder: true });
  }

  /** When the request fails, the caller gets a reply all the same. */
  private sendOrder<R>(request: Observable<R>): Observable<R> {
    return defer(() => {
      const sentAt = Date.now();
      const { connected } = this.network;
      const replyTo = (failure: HttpErrorResponse): ReplyEnvelope => {
        if (this.errorHandler.askToSignIn(failure)) return {};
        const isLost = connected && mayHaveArrived(failure);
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
