/*
 * Displays a settings template without any state or logic here.
 */
import { Component } from '@angular/core';

@Component({ selector: 'app-seting', templateUrl: 'seting.page.html', standalone: false })
export class SetingPage {}
