import { DestroyRef, Directive, ElementRef, Injector, Input, OnInit, afterNextRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular';
import { PagedList } from './paged-list';
import { countRowsAbove } from './scroll-total/row-at-top';

/** A row, and where it stood among all that can be scrolled. */
interface Held {
  row: Element;
  top: number;
}

/** Lies around the rows of a list that changes while it is read: the user goes on where he is, whatever comes on top. */
@Directive({ selector: '[appLiveRows]', standalone: false })
export class LiveRowsDirective implements OnInit {
  @Input({ required: true, alias: 'appLiveRows' }) list!: Pick<PagedList<unknown>, 'inView' | 'settled'>;
  private scroller?: HTMLElement;
  /** What the user had before him when he left the screen for another. */
  private left: Held[] = [];
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = inject(IonContent);
  private readonly injector = inject(Injector);
  private readonly destroyed = inject(DestroyRef);

  async ngOnInit(): Promise<void> {
    this.list.inView = () => this.findView();
    this.list.settled.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => {
      // Most browsers do it by themselves.
      if (getComputedStyle(this.host).overflowAnchor === 'auto') return;
      const held = this.hold();
      if (held.length) afterNextRender(() => this.putBack(held), { injector: this.injector });
    });
    const page = this.host.closest('.ion-page');
    page?.addEventListener('ionViewWillLeave', () => (this.left = this.hold()));
    page?.addEventListener('ionViewWillEnter', () => this.putBack(this.left));
    this.scroller = await this.content.getScrollElement();
  }

  /** The numbers of the first and the last row in view; nothing while the screen is hidden. */
  private findView(): [from: number, to: number] | undefined {
    if (!this.scroller?.offsetParent) return undefined;
    const { top, bottom } = this.scroller.getBoundingClientRect();
    return [countRowsAbove(this.host.children, top), countRowsAbove(this.host.children, bottom)];
  }

  /** The rows in view, unless the first of all is among them: then newer ones are to be seen. */
  private hold(): Held[] {
    const [from, to] = this.findView() ?? [0, 0];
    const rows = from ? Array.from(this.host.children).slice(from, to) : [];
    return rows.map((row) => ({ row, top: this.topOf(row) }));
  }

  private putBack(held: Held[]): void {
    const [kept] = held.filter(({ row }) => row.isConnected);
    const moved = kept && this.topOf(kept.row) - kept.top;
    // Meanwhile the user may have scrolled on, or up to the newest.
    if (moved && this.scroller!.scrollTop) this.scroller!.scrollTop += moved;
  }

  private topOf(row: Element): number {
    return row.getBoundingClientRect().top + this.scroller!.scrollTop;
  }
}
