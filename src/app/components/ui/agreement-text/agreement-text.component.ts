import { Component } from '@angular/core';

/** The user agreement, word for word the same wherever it is shown. Content put inside takes the place of its name, as a link. */
@Component({
  selector: 'app-agreement-text',
  templateUrl: 'agreement-text.component.html',
  styleUrl: 'agreement-text.component.scss',
})
export class AgreementTextComponent {}
