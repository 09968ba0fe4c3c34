/*
 * Creates a router from the complete route table, so that an invalid route fails here.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { appRoutes, routes } from './app.routes';

describe('The routes', () => {
  it('are valid, which only a development build checks', () => {
    TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
    // The table has one entry more than appRoutes, the one for unknown URLs.
    expect(TestBed.inject(Router).config.length).toBeGreaterThan(appRoutes.length);
  });
});
