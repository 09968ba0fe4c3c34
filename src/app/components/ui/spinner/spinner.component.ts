import { Component } from '@angular/core';

/** Shows that something is being loaded. Created much faster than `ion-spinner`. */
@Component({
  selector: 'app-spinner',
  template: '',
  host: { role: 'progressbar', 'aria-label': '加载中...' },
})
export class SpinnerComponent {}
