import { Injectable, inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject, filter, take } from 'rxjs';
import { UnsavedWork } from './unsaved-work';

export interface Screen {
  /** Its URL without the query. */
  path: string;
  query: string;
  element: HTMLElement;
  /** Its form was handed in from a screen above: going back skips it. */
  isPassed?: boolean;
}

/** Part of the URL of a screen that opens above unsaved work while the same screen is open below. */
const apart = ';over=';
const split = (url: string) => {
  const [path, query = ''] = url.split('?');
  return { path, query, plain: path.split(apart)[0] };
};

/**
 * The open screens, the one that is shown last. Navigating to the URL of an open screen shows that one again and closes all above
 * it. Where that would close unsaved work, the URL is changed so that another screen opens on top.
 */
@Injectable({ providedIn: 'root' })
export class ScreenStack {
  /** Emits a screen that opens, or is opened again with another query. */
  readonly opened = new Subject<Screen>();
  /** Emits a screen to which the user goes back. */
  readonly returned = new Subject<Screen>();
  readonly closed = new Subject<Screen>();
  /** Emits after the transition to the screen that is now shown. */
  readonly settled = new Subject<void>();
  private readonly router = inject(Router);
  private readonly work = inject(UnsavedWork);
  private screens: Screen[] = [];

  get top(): Screen | undefined {
    return this.screens.at(-1);
  }

  get below(): Screen | undefined {
    return this.screens.at(-2);
  }

  watch(outlet: IonRouterOutlet): void {
    outlet.stackDidChange.subscribe(() => {
      this.showTop();
      this.settled.next();
    });
    outlet.stackWillChange.subscribe(({ enteringView: { url, element, ref } }) => {
      const known = this.screens.find((screen) => screen.element === element);
      if (known) return this.showAgain(known, outlet);
      const screen: Screen = { path: url, query: this.openingQuery, element };
      this.screens.push(screen);
      this.opened.next(screen);
      ref.onDestroy(() => {
        this.screens = this.screens.filter((other) => other !== screen);
        this.closed.next(screen);
      });
    });
  }

  /** The screen that an element belongs to. */
  find(part: HTMLElement): Screen | undefined {
    return this.screens.find(({ element }) => element.contains(part));
  }

  /** Sets whether the form of a screen was handed in from a screen above. */
  pass(form: HTMLElement, isPassed: boolean): void {
    const screen = this.find(form);
    if (screen) screen.isPassed = isPassed;
  }

  /** Sends the current screen the lifecycle events of leaving and entering it, so that it loads its data again. */
  enterAgain(): void {
    for (const name of ['ionViewWillLeave', 'ionViewDidLeave', 'ionViewWillEnter', 'ionViewDidEnter']) {
      this.top?.element.dispatchEvent(new CustomEvent(name));
    }
  }

  /** The URL that opens a screen without closing unsaved work. A form that was handed in from above opens anew. */
  spareWork(url: string): string {
    const { path, query } = split(url);
    const known = this.screens.find((screen) => screen.path === path);
    if (!known || this.isWayBack) return url;
    const place = this.screens.indexOf(known);
    const work = this.screens.findLastIndex(({ element }) => this.work.isIn(element));
    const leadsToWork = place === work && known.query === query;
    const isFree = !known.isPassed && (place > work || leadsToWork);
    return isFree ? url : `${path}${apart}${work}${query && `?${query}`}`;
  }

  /** The URL under which the nearest screen of this URL is open below; undefined when a form with changes lies above that screen. */
  wayBackTo(url: string): string | undefined {
    const { plain } = split(url);
    const below = this.screens.slice(0, -1);
    const known = below.findLastIndex(({ path }) => split(path).plain === plain);
    const isBlocked = below.some(({ element }, index) => index > known && this.work.isChangedIn(element));
    return isBlocked ? undefined : (below[known]?.path ?? url);
  }

  /** The screens that close when the user goes back to a URL: all when no open screen has this URL. */
  closedBy(url: string): Screen[] {
    const { path } = split(url);
    return this.screens.slice(this.screens.findLastIndex((screen) => screen.path === path) + 1);
  }

  /** Returns a function that runs a callback on the screen that is shown now: at once, or when the user comes back to it. */
  forThisScreen(): (act: () => void) => void {
    const screen = this.top;
    const isShown = () => screen === this.top;
    return (act) => {
      if (isShown()) return act();
      if (!screen || !this.screens.includes(screen)) return;
      // The transition to this screen may end only after the user has left it again: that is no return.
      const returns = this.settled.pipe(filter(isShown), take(1));
      returns.subscribe(() => act());
    };
  }

  /**
   * The UI kit does not hide the screen below one without a URL of its own, which would still take taps, and may leave a screen
   * hidden to which the user goes back quickly.
   */
  showTop(): void {
    for (const screen of this.screens) screen.element.classList.toggle('ion-page-hidden', screen !== this.top);
  }

  private get openingQuery(): string {
    return split(String(this.router.currentNavigation()?.finalUrl ?? '')).query;
  }

  private get isWayBack(): boolean {
    const { trigger, extras } = this.router.currentNavigation() ?? {};
    return trigger === 'popstate' || !!extras?.replaceUrl;
  }

  private showAgain(screen: Screen, outlet: IonRouterOutlet): void {
    this.screens.length = this.screens.indexOf(screen) + 1;
    if (this.isWayBack) {
      if (screen.isPassed) this.settled.pipe(take(1)).subscribe(() => void outlet.pop());
      this.returned.next(screen);
    } else {
      screen.query = this.openingQuery;
      this.opened.next(screen);
    }
  }
}

/** Guard of every screen: redirects to a URL that leaves unsaved work open. */
export const spareWork: CanActivateFn = (_route, { url }) => {
  const spared = inject(ScreenStack).spareWork(url);
  return spared === url || inject(Router).parseUrl(spared);
};
