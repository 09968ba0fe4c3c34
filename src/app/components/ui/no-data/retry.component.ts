import { Component, output } from '@angular/core';
import { connectionError } from '@app/services/request/http-error-handler';

/** Stands in place of what could not be loaded, and asks for it again at a tap. */
@Component({
  selector: 'app-retry',
  template: `<button type="button" (click)="again.emit()">{{ connectionError }}</button>`,
  styles: `
    button {
      display: block;
      width: 100%;
      padding: var(--space-5);
      background: none;
      color: var(--color-muted);
      font-size: var(--text-body);
    }
  `,
  standalone: false,
})
export class RetryComponent {
  readonly again = output();
  readonly connectionError = connectionError;
}
