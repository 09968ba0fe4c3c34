import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NetworkService } from '@app/platform/network';
import { connectionError } from '@app/services/request/http-error-handler';

/** Stands in place of what could not be loaded, says why, and asks for it again at a tap, or once the network is back. */
@Component({
  selector: 'app-retry',
  templateUrl: 'retry.component.html',
  styleUrl: 'retry.component.scss',
  standalone: false,
})
export class RetryComponent {
  readonly why = input(connectionError);
  readonly again = output();

  constructor() {
    inject(NetworkService)
      .restored.pipe(takeUntilDestroyed())
      .subscribe(() => this.again.emit());
  }
}
