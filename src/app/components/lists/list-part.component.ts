import {
  ChangeDetectionStrategy,
  Component,
  ContentChild,
  DestroyRef,
  ElementRef,
  NgZone,
  OnInit,
  TemplateRef,
  inject,
  signal,
} from '@angular/core';
import { IonContent } from '@ionic/angular';

/**
 * Part of a list of thousands of rows, given as a template in an `ion-content`. Away from the screen it keeps its place
 * empty, so that neither scrolling nor another search has more to do than for a short list.
 */
@Component({
  selector: 'app-list-part',
  template: `
    @if (height() === undefined) {
      <ng-container [ngTemplateOutlet]="rows" />
    }
  `,
  styles: ':host { display: flow-root }',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.height]': 'height()' },
  standalone: false,
})
export class ListPartComponent implements OnInit {
  @ContentChild(TemplateRef, { static: true }) readonly rows!: TemplateRef<unknown>;
  /** That of its rows while they are not drawn. */
  readonly height = signal<string | undefined>(undefined);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = inject(IonContent);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  async ngOnInit(): Promise<void> {
    // The first two fill the screen. The others wait until they come near it, each as high as the screen until then.
    if (this.host.previousElementSibling?.previousElementSibling?.localName === this.host.localName) this.height.set('100vh');
    const root = await this.content.getScrollElement();
    if (this.destroyed.destroyed) return;
    // Outside the zone only the parts that change are looked at, not all of the screen.
    const watcher = this.zone.runOutsideAngular(
      () => new IntersectionObserver((entries) => this.look(entries.at(-1)!), { root, rootMargin: '100% 0px' }),
    );
    watcher.observe(this.host);
    this.destroyed.onDestroy(() => watcher.disconnect());
  }

  /** What is hidden with its tab has no height to keep. */
  private look({ isIntersecting, boundingClientRect: { height } }: IntersectionObserverEntry): void {
    if (isIntersecting) this.height.set(undefined);
    else if (height && this.height() === undefined) this.height.set(`${height}px`);
  }
}
