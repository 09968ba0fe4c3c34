import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { AppRoutingModule, appRoutes } from './app-routing.module';

describe('AppRoutingModule', () => {
  it('gives the router addresses that it takes, which only a development build checks', () => {
    TestBed.configureTestingModule({ imports: [AppRoutingModule] });
    expect(TestBed.inject(Router).config.length).toBeGreaterThan(appRoutes.length);
  });
});
