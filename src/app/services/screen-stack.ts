import { Injectable, inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject, filter, take } from 'rxjs';
import { UnsavedWork } from './unsaved-work';

export interface Screen {
  /** The URL of the screen without the query. */
  path: string;
  query: string;
  element: HTMLElement;
  /** Whether the form of this screen was submitted from a screen above. Going back then skips this screen. */
  isObsolete?: boolean;
}

/** Added to the URL of a screen that opens a second time, above unsaved work. */
const apart = ';over=';
const split = (url: string) => {
  const [path, query = ''] = url.split('?');
  return { path, query, plain: path.split(apart)[0] };
};

/**
 * The open screens, the visible one last. Navigating to the URL of an open screen closes the screens above it. If that
 * would close unsaved work, the URL is changed so that a new screen opens instead.
 */
@Injectable({ providedIn: 'root' })
export class ScreenStack {
  /** Emits a screen when it opens, or is opened again with another query. */
  readonly opened = new Subject<Screen>();
  /** Emits a screen when the user goes back to it. */
  readonly returned = new Subject<Screen>();
  readonly closed = new Subject<Screen>();
  /** Emits when the transition to a screen has ended. */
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

  /** Returns the screen that contains an element. */
  find(part: HTMLElement): Screen | undefined {
    return this.screens.find(({ element }) => element.contains(part));
  }

  /** Marks the form of a screen as submitted from a screen above, or as active again. */
  setObsolete(form: HTMLElement, isObsolete: boolean): void {
    const screen = this.find(form);
    if (screen) screen.isObsolete = isObsolete;
  }

  /** Sends the current screen the lifecycle events of leaving and entering it, so that it loads its data again. */
  reenterScreen(): void {
    for (const name of ['ionViewWillLeave', 'ionViewDidLeave', 'ionViewWillEnter', 'ionViewDidEnter']) {
      this.top?.element.dispatchEvent(new CustomEvent(name));
    }
  }

  /**
   * Returns the URL that opens a screen without closing unsaved work. A form that was submitted from a screen above is
   * opened anew.
   */
  urlKeepingWork(url: string): string {
    const { path, query } = split(url);
    const known = this.screens.find((screen) => screen.path === path);
    if (!known || this.isWayBack) return url;
    const place = this.screens.indexOf(known);
    const work = this.screens.findLastIndex(({ element }) => this.work.isIn(element));
    const leadsToWork = place === work && known.query === query;
    const isFree = !known.isObsolete && (place > work || leadsToWork);
    return isFree ? url : `${path}${apart}${work}${query && `?${query}`}`;
  }

  /**
   * Returns the URL of the nearest screen below with the same path. Returns undefined if there are unsaved changes
   * above that screen.
   */
  findUrlBelow(url: string): string | undefined {
    const { plain } = split(url);
    const below = this.screens.slice(0, -1);
    const known = below.findLastIndex(({ path }) => split(path).plain === plain);
    const isBlocked = below.some(({ element }, index) => index > known && this.work.isChangedIn(element));
    return isBlocked ? undefined : (below[known]?.path ?? url);
  }

  /**
   * Returns the screens that close when the user goes back to a URL. If no open screen has this URL, all screens close.
   */
  closedBy(url: string): Screen[] {
    const { path } = split(url);
    return this.screens.slice(this.screens.findLastIndex((screen) => screen.path === path) + 1);
  }

  /**
   * Returns a function that runs a callback on the current screen: at once, or when the user comes back to this screen.
   */
  forThisScreen(): (act: () => void) => void {
    const screen = this.top;
    const isShown = () => screen === this.top;
    return (act) => {
      if (isShown()) return act();
      if (!screen || !this.screens.includes(screen)) return;
      // The user may have left this screen again before the transition to it has ended. Then the callback must wait.
      const returns = this.settled.pipe(filter(isShown), take(1));
      returns.subscribe(() => act());
    };
  }

  /**
   * Corrects two faults of Ionic: a covered screen still reacts to taps if the screen above it has no URL of its own, and
   * a screen may stay hidden if the user goes back quickly.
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
      if (screen.isObsolete) this.settled.pipe(take(1)).subscribe(() => void outlet.pop());
      this.returned.next(screen);
    } else {
      screen.query = this.openingQuery;
      this.opened.next(screen);
    }
  }
}

/** The guard of every screen. It redirects to a URL that keeps unsaved work open. */
export const keepUnsavedWork: CanActivateFn = (_route, { url }) => {
  const spared = inject(ScreenStack).urlKeepingWork(url);
  return spared === url || inject(Router).parseUrl(spared);
};
