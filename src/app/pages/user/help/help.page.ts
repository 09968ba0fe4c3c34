import { Component } from '@angular/core';

/** Menu of the instructions. */
@Component({ selector: 'app-help', templateUrl: 'help.page.html', styleUrl: 'help.page.scss', standalone: false })
export class HelpPage {}
