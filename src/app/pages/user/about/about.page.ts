import { Component } from '@angular/core';
import { environment } from '../../../../environments/environment';

/** Which app this is, and the ways to what can be read about it. */
@Component({ selector: 'app-about', templateUrl: 'about.page.html', styleUrl: 'about.page.scss', standalone: false })
export class AboutPage {
  readonly version = environment.version;
}
