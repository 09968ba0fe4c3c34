import { Component } from '@angular/core';
import { environment } from '../../../../environments/environment';

/** Version of the app, and links to more information. */
@Component({ selector: 'app-about', templateUrl: 'about.page.html', styleUrl: 'about.page.scss', standalone: false })
export class AboutPage {
  readonly version = environment.version;
}
