import { AfterViewInit, Directive, ElementRef, NgZone, OnDestroy, inject } from '@angular/core';

/**
 * Keeps the children of a row on one line. Sets the CSS variable `--fit` to less than 1 if they are too wide; the styles of the
 * row must multiply their font sizes by it.
 */
@Directive({ selector: '[appFitted]' })
export class FittedDirective implements AfterViewInit, OnDestroy {
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private sizes?: ResizeObserver;
  private fit = 1;

  ngAfterViewInit(): void {
    this.zone.runOutsideAngular(() => {
      this.sizes = new ResizeObserver(() => this.measure());
      for (const element of [this.row, ...this.row.children]) this.sizes.observe(element);
    });
  }

  ngOnDestroy(): void {
    this.sizes?.disconnect();
  }

  private measure(): void {
    const needed = [...this.row.children].reduce((sum, child) => sum + child.getBoundingClientRect().width, 0) / this.fit;
    // Elements on a hidden screen have no width.
    if (!needed) return;
    const fit = Math.min(1, (0.94 * this.row.clientWidth) / needed);
    if (Math.abs(fit - this.fit) < 0.02) return;
    this.fit = fit;
    this.row.style.setProperty('--fit', fit.toFixed(2));
  }
}
