import { Component, input } from '@angular/core';

/** The picture of a device, or a general one where there is none. */
@Component({
  selector: 'app-device-picture',
  template: `<img alt="" loading="lazy" [appPicture]="src()" />`,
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
}
