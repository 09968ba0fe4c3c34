import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { EnvironmentProviders, Provider } from '@angular/core';
import { JsonParamInterceptor } from './json-param.interceptor';
import { RefreshTokenInterceptor } from './refresh-token.interceptor';
import { SessionInterceptor } from './session.interceptor';

/** What every request passes on its way out. The order matters: what is sent again has been encoded once. */
export const requestWire: (Provider | EnvironmentProviders)[] = [
  provideHttpClient(withInterceptorsFromDi()),
  { provide: HTTP_INTERCEPTORS, useClass: SessionInterceptor, multi: true },
  { provide: HTTP_INTERCEPTORS, useClass: JsonParamInterceptor, multi: true },
  { provide: HTTP_INTERCEPTORS, useClass: RefreshTokenInterceptor, multi: true },
];
