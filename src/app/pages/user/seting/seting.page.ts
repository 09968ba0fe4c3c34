import { Component } from '@angular/core';

/** Menu of the settings. */
@Component({ selector: 'app-seting', templateUrl: 'seting.page.html', standalone: false })
export class SetingPage {}
