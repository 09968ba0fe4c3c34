import { Component } from '@angular/core';

/** Text of the user agreement. Projected content, such as a link, replaces the name of the agreement. */
@Component({
  selector: 'app-agreement-text',
  templateUrl: 'agreement-text.component.html',
  styleUrl: 'agreement-text.component.scss',
})
export class AgreementTextComponent {}
