import { Component, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NetworkService } from '@app/platform/network';
import { connectionError } from '@app/services/request/http-error-handler';

/** Stands in place of what could not be loaded, and asks for it again at a tap, or once the network is back. */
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

  constructor() {
    inject(NetworkService)
      .restored.pipe(takeUntilDestroyed())
      .subscribe(() => this.again.emit());
  }
}
