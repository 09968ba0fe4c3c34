import { Component } from '@angular/core';

/** The ways to what the user can set for himself. */
@Component({ selector: 'app-seting', templateUrl: 'seting.page.html', standalone: false })
export class SetingPage {}
