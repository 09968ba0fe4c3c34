import { Component, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { Reasons } from '@app/services/request/reasons';
import { ScreenProject } from '@app/services/screen-project';

/** Shows why something could not be loaded. Emits `again` when the user taps retry, or when the network is back. */
@Component({
  selector: 'app-retry',
  templateUrl: 'retry.component.html',
  styleUrl: 'retry.component.scss',
  standalone: false,
})
export class RetryComponent {
  /** Error message; by default, the reason of the last failed request. */
  readonly why = input(inject(Reasons).latest);
  readonly again = output();

  constructor() {
    const project = inject(ScreenProject);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    inject(NetworkService)
      .restored.pipe(
        switchMap(() => project.whenCurrent(nativeElement)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.again.emit());
  }
}
