import { Component, input } from '@angular/core';

/** Picture of a device, or a default one if it has none. */
@Component({
  selector: 'app-device-picture',
  template: `<img class="ui-picture" alt="" loading="lazy" [appPicture]="src()" />`,
  host: { style: 'display: contents' },
  standalone: false,
})
export class DevicePictureComponent {
  readonly src = input<string>();
}
