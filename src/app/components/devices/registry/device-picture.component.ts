import { Component, input } from '@angular/core';

/** The picture of a device, or a general one where there is none. */
@Component({
  selector: 'app-device-picture',
  template: `<img class="ui-picture" alt="" loading="lazy" [appPicture]="src()" />`,
  host: { style: 'display: contents' },
  standalone: false,
})
export class DevicePictureComponent {
  readonly src = input<string>();
}
