import { Component } from '@angular/core';

/** The ways to what helps with the work on site. */
@Component({ selector: 'app-help', templateUrl: 'help.page.html', styleUrl: 'help.page.scss', standalone: false })
export class HelpPage {}
