/*
 * Creates the router from the real routing module in a test bed, so that a route with an invalid
 * definition fails here.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { AppRoutingModule, appRoutes } from './app-routing.module';

describe('AppRoutingModule', () => {
  it('contains only valid routes, which only a development build checks', () => {
    TestBed.configureTestingModule({ imports: [AppRoutingModule] });
    expect(TestBed.inject(Router).config.length).toBeGreaterThan(appRoutes.length);
  });
});
