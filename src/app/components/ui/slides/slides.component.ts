import { Component, ElementRef, Input, NgModule, NgZone, OnDestroy, ViewChild, inject } from '@angular/core';
import { Swiper } from 'swiper';
import { Autoplay, Pagination } from 'swiper/modules';

const pause = 2000;

/** Picture slider with dots. Projected content is shown on the last picture. */
@Component({ selector: 'app-slides', templateUrl: 'slides.component.html', styleUrl: 'slides.component.scss', standalone: false })
export class SlidesComponent implements OnDestroy {
  /** A new array restarts the slider at the first picture. */
  @Input({ required: true }) pictures: string[] = [];
  /** Whether the pictures change automatically and start again after the last one. */
  @Input() endless = false;
  private readonly zone = inject(NgZone);
  private swiper?: Swiper;

  /** Swiper rearranges its DOM elements, so it is created again for each new list of pictures. */
  @ViewChild('slides') protected set container({ nativeElement }: ElementRef<HTMLElement>) {
    this.swiper?.destroy();
    const endless = this.endless && this.pictures.length > 1;
    this.swiper = this.zone.runOutsideAngular(
      () =>
        new Swiper(nativeElement, {
          modules: [Autoplay, Pagination],
          loop: endless,
          autoplay: endless && { delay: pause, disableOnInteraction: false },
          pagination: { el: '.dots' },
        }),
    );
  }

  ngOnDestroy(): void {
    this.swiper?.destroy();
  }

  /** Stops the automatic change, for hidden screens. */
  rest(): void {
    this.swiper?.autoplay.stop();
  }

  resume(): void {
    if (this.swiper?.params.loop) this.swiper.autoplay.start();
  }
}

@NgModule({ declarations: [SlidesComponent], exports: [SlidesComponent] })
export class SlidesModule {}
