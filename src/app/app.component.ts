import { Component, inject } from '@angular/core';
import { BasePageService } from './services/base-page.service';

@Component({ selector: 'app-root', templateUrl: 'app.component.html', standalone: false })
export class AppComponent {
  constructor() {
    inject(BasePageService).setFontSize();
  }
}
