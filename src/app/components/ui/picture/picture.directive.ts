import { Directive, NgModule, input, linkedSignal } from '@angular/core';

const noPicture = 'assets/img/default.png';

/** Shows a default picture if the URL is missing or can't be loaded. */
@Directive({ selector: 'img[appPicture]', host: { '[src]': 'shown()', '(error)': 'shown.set(noPicture)' }, standalone: false })
export class PictureDirective {
  readonly appPicture = input<string | null>();
  protected readonly noPicture = noPicture;
  protected readonly shown = linkedSignal(() => this.appPicture() || noPicture);
}

@NgModule({ declarations: [PictureDirective], exports: [PictureDirective] })
export class PictureModule {}
