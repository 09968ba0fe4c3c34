import { Component, computed, input, linkedSignal } from '@angular/core';

const fallback = 'assets/img/default.png';

/** The picture of a device, or a general one where there is none. */
@Component({
  selector: 'app-device-picture',
  template: `<img alt="" loading="lazy" [src]="shown()" (error)="isLost.set(true)" />`,
  styles: `
    :host {
      flex-shrink: 0;
      width: 5.6rem;
      height: 5.6rem;
      border-radius: var(--radius-small);
      background: var(--color-canvas);
      overflow: hidden;
    }

    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  standalone: false,
})
export class DevicePictureComponent {
  readonly src = input<string>();
  readonly isLost = linkedSignal({ source: this.src, computation: () => false });
  readonly shown = computed(() => (this.isLost() ? fallback : this.src() || fallback));
}
