import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { EnvironmentProviders, Provider } from '@angular/core';
import { JsonParamInterceptor } from './json-param.interceptor';
import { RefreshTokenInterceptor } from './refresh-token.interceptor';
import { SessionInterceptor } from './session.interceptor';

/**
 * Provides the HTTP client with its interceptors. Encoding comes before the token renewal, so that a repeated request
 * is not encoded twice.
 */
export const httpProviders: (Provider | EnvironmentProviders)[] = [
  provideHttpClient(withInterceptorsFromDi()),
  { provide: HTTP_INTERCEPTORS, useClass: SessionInterceptor, multi: true },
  { provide: HTTP_INTERCEPTORS, useClass: JsonParamInterceptor, multi: true },
  { provide: HTTP_INTERCEPTORS, useClass: RefreshTokenInterceptor, multi: true },
];
