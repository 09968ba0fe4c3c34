import { Component, ElementRef, Input, NgModule, NgZone, OnDestroy, ViewChild, inject } from '@angular/core';
import { Swiper } from 'swiper';
import { Autoplay, Pagination } from 'swiper/modules';

const pause = 2000;

/** Pictures to swipe through, with dots below. What stands between the tags shows on the last one. */
@Component({ selector: 'app-slides', templateUrl: 'slides.component.html', styleUrl: 'slides.component.scss', standalone: false })
export class SlidesComponent implements OnDestroy {
  /** Each new list starts from its first picture. */
  @Input({ required: true }) pictures: string[] = [];
  /** Moves on by itself, and from the last picture to the first. */
  @Input() endless = false;
  private readonly zone = inject(NgZone);
  private swiper?: Swiper;

  /** The slides move their elements about, so a new list gets new ones. */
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

  /** Stands still while nobody sees it. */
  rest(): void {
    this.swiper?.autoplay.stop();
  }

  resume(): void {
    if (this.swiper?.params.loop) this.swiper.autoplay.start();
  }
}

@NgModule({ declarations: [SlidesComponent], exports: [SlidesComponent] })
export class SlidesModule {}
