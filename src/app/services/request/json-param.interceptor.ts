/*
 * Rewrites outgoing requests into the form the backend reads. A POST gets its body as the form
 * field `json` and keeps its own query, while the query of a GET is packed into one `json`
 * parameter. The token comes from the shared `SignedInState` and is added last, only for addresses
 * under a configured base URL. Uploads and other methods pass through unchanged.
 */
import { HttpEvent, HttpHandler, HttpInterceptor, HttpParameterCodec, HttpParams, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { SignedInState } from '@app/services/session/signed-in-state';

/** Encodes queries like the other clients of the backend, which leave some special characters unencoded. */
class QueryCodec implements HttpParameterCodec {
  encodeKey = encodeQuery;
  encodeValue = encodeQuery;
  decodeKey = decodeURIComponent;
  decodeValue = decodeURIComponent;
}

function encodeQuery(text: string): string {
  // Encodes everything first, then restores the listed characters: `a b&+` becomes `a%20b%26+`.
  return encodeURIComponent(text).replace(/%(40|3A|24|2C|3B|2B|3D|3F|2F)/gi, (escaped) => decodeURIComponent(escaped));
}

/**
 * Takes the settings whose name is `baseUrl` followed by digits, such as `baseUrl1`, so a new
 * backend named like this gets the token too.
 */
const backends = Object.entries(environment)
  .filter(([key]) => /^baseUrl\d+$/.test(key))
  .map(([, address]) => address);

function isOwnBackend(url: string): boolean {
  // The slash matters: without it, a longer host name that begins with a base URL would match.
  return backends.some((base) => url === base || url.startsWith(`${base}/`));
}

/**
 * Sends the body or query of each request in the parameter `json`, as the backend expects, and adds the access token.
 */
@Injectable()
export class JsonParamInterceptor implements HttpInterceptor {
  private readonly state = inject(SignedInState);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    // A form must stay as it is, since `JSON.stringify` would lose its fields. Its sender has to
    // add the token.
    if (request.body instanceof FormData) return next.handle(request);
    // Other hosts must not get the token.
    const token = isOwnBackend(request.url) ? this.state.token : null;
    if (request.method === 'POST') {
      const params = token ? withParams(request.params).append('access_token', token) : withParams(request.params);
      // A missing body is sent as `{}`. `clone` is needed because requests are immutable.
      return next.handle(request.clone({ body: `json=${encodeURIComponent(JSON.stringify(request.body ?? {}))}`, params }));
    }
    if (request.method === 'GET') {
      // `get` returns the first value, so a name that is given twice is sent once.
      const query = Object.fromEntries(request.params.keys().map((name) => [name, request.params.get(name)]));
      const params = withParams().set('json', JSON.stringify(query));
      return next.handle(request.clone({ params: token ? params.append('access_token', token) : params }));
    }
    return next.handle(request);
  }
}

/**
 * Copies the parameters into a set with the codec above. `append` returns a new object, hence the
 * assignment, and `getAll` keeps repeated names.
 */
function withParams(given?: HttpParams): HttpParams {
  let params = new HttpParams({ encoder: new QueryCodec() });
  for (const name of given?.keys() ?? []) for (const value of given?.getAll(name) ?? []) params = params.append(name, value);
  return params;
}
