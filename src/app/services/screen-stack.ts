import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject, filter, firstValueFrom, take } from 'rxjs';
import { CoversService, SetAside } from './covers.service';
import { Project, SignedInState } from './session/signed-in-state';

interface Screen {
  /** Its address without the query. */
  path: string;
  query: string;
  element: HTMLElement;
  /** The project in which it was opened. */
  project: Project;
  /** What lay over it when another screen opened by itself. */
  covers?: SetAside;
  /** Nothing is left to do there: its user passes it on his way back. */
  isPassed?: boolean;
}

/** Sets a screen that was opened over unsaved work apart from the one of the same address below. */
const apart = ';over=';
const split = (url: string) => {
  const [path, query = ''] = url.split('?');
  return { path, query, plain: path.split(apart)[0] };
};

/**
 * The screens that lie one upon the other. To open an address again would show its screen anew and take all above it away:
 * with unsaved work among that, it gets a screen of its own, and every way back leads to the work.
 */
@Injectable({ providedIn: 'root' })
export class ScreenStack {
  /** The user is back on a screen that belongs to another project than the current one. */
  readonly projectLeft = new Subject<Project>();
  private readonly router = inject(Router);
  private readonly state = inject(SignedInState);
  private readonly covers = inject(CoversService);
  private screens: Screen[] = [];
  /** The top screen has come to rest. Of a swipe the UI kit tells the screen itself so before the stack has changed. */
  private readonly settled = new Subject<void>();
  /** The forms that hold what their user has not handed in. */
  private readonly works = new Set<HTMLElement>();

  get hasWork(): boolean {
    return this.works.size > 0;
  }

  watch(outlet: IonRouterOutlet): void {
    this.mendBrokenSwipes(outlet.nativeEl);
    outlet.stackDidChange.subscribe(() => {
      this.showTop();
      this.settled.next();
    });
    outlet.stackWillChange.subscribe(({ enteringView: { url, element, ref } }) => {
      const known = this.screens.find((screen) => screen.element === element);
      if (known) return this.showAgain(known, outlet);
      const screen: Screen = { path: url, element, ...this.opening };
      this.screens.push(screen);
      ref.onDestroy(() => {
        this.screens = this.screens.filter((other) => other !== screen);
        screen.covers?.close();
      });
    });
  }

  /** A swipe back that is broken off has told two screens that they change places, and then nothing: they are told the way back. */
  private mendBrokenSwipes(outlet: HTMLElement): void {
    let leaving: EventTarget | null = null;
    outlet.addEventListener('ionViewWillLeave', ({ target }) => (leaving = target), { capture: true });
    outlet.addEventListener('ionViewDidLeave', () => (leaving = null), { capture: true });
    outlet.addEventListener('ionNavDidChange', ({ target }) => {
      const [below, top] = this.screens.slice(-2);
      if (target !== outlet || !top || leaving !== top.element) return;
      leaving = null;
      for (const name of ['ionViewWillLeave', 'ionViewDidLeave']) below.element.dispatchEvent(new CustomEvent(name));
      for (const name of ['ionViewWillEnter', 'ionViewDidEnter']) top.element.dispatchEvent(new CustomEvent(name));
      this.showTop();
    });
  }

  /** Notes whether a form holds unsaved work. */
  hold(form: HTMLElement, isWork: boolean): void {
    if (isWork) this.works.add(form);
    else this.works.delete(form);
  }

  /** Notes that unsaved work lies over the screen that is shown, until the given function is called. */
  holdShown(): () => void {
    // The screen itself may hold some of its own.
    const part = this.screens.at(-1)?.element.firstElementChild as HTMLElement | undefined;
    if (part) this.hold(part, true);
    return () => part && this.hold(part, false);
  }

  /** Notes whether nothing is left to do in a form. */
  pass(form: HTMLElement, isPassed: boolean): void {
    const screen = this.findScreen(form);
    if (screen) screen.isPassed = isPassed;
  }

  /** Makes room for what opens by itself. What lies over unsaved work belongs to it, and comes back with it. */
  async clear(): Promise<void> {
    const top = this.screens.at(-1);
    if (top && this.holdsWork(top)) top.covers ??= this.covers.setAside();
    else await this.covers.closeShown();
  }

  /** Sends the current screen the lifecycle events of leaving and entering it, so that it loads its data again. */
  enterAgain(): void {
    for (const name of ['ionViewWillLeave', 'ionViewDidLeave', 'ionViewWillEnter', 'ionViewDidEnter']) {
      this.screens.at(-1)?.element.dispatchEvent(new CustomEvent(name));
    }
  }

  /** The address that opens a screen without taking unsaved work away. A form that was handed in from above opens anew. */
  spareWork(url: string): string {
    const { path, query } = split(url);
    const known = this.screens.find((screen) => screen.path === path);
    if (!known || this.isWayBack) return url;
    const place = this.screens.indexOf(known);
    const work = this.screens.findLastIndex((screen) => this.holdsWork(screen));
    const leadsToWork = place === work && known.query === query;
    const isFree = !known.isPassed && (place > work || leadsToWork);
    return isFree ? url : `${path}${apart}${work}${query && `?${query}`}`;
  }

  /** The address by which the nearest screen of this one is on the stack; nothing when unsaved work lies above it. */
  wayBackTo(url: string): string | undefined {
    const { plain } = split(url);
    const below = this.screens.slice(0, -1);
    const known = below.findLastIndex(({ path }) => split(path).plain === plain);
    const isBlocked = below.some((screen, index) => index > known && this.holdsWork(screen));
    return isBlocked ? undefined : (below[known]?.path ?? url);
  }

  /** Has the screen that is shown now do something later: at once if it still is, else when its user comes back to it. */
  forThisScreen(): (act: () => void) => void {
    const screen = this.screens.at(-1);
    const isShown = () => screen === this.screens.at(-1);
    return (act) => {
      if (isShown()) return act();
      if (!screen || !this.screens.includes(screen)) return;
      // Who is quick has left a screen before it has come to rest: that it does so then is no return.
      const returns = this.settled.pipe(filter(isShown), take(1));
      returns.subscribe(() => act());
    };
  }

  /**
   * Waited for by what reads without its user: as long as another screen has made its own project the current one, that would bring
   * what belongs there.
   */
  async inItsProject(part: HTMLElement): Promise<void> {
    const screen = this.findScreen(part);
    if (this.isAway(part)) await firstValueFrom(this.settled.pipe(filter(() => screen === this.screens.at(-1))));
  }

  isAway(part: HTMLElement): boolean {
    const screen = this.findScreen(part);
    return !!screen && this.isOfOther(screen);
  }

  private findScreen(part: HTMLElement): Screen | undefined {
    return this.screens.find(({ element }) => element.contains(part));
  }

  /**
   * Where a screen opens without an address of its own, the UI kit does not hide the one below: it would still take taps. And
   * whoever goes back quickly may come to one that stays hidden.
   */
  private showTop(): void {
    for (const screen of this.screens) screen.element.classList.toggle('ion-page-hidden', screen !== this.screens.at(-1));
  }

  private holdsWork({ element }: Screen): boolean {
    return [...this.works].some((form) => element.contains(form));
  }

  private get project(): Project {
    const { state } = this;
    const isNfcCheck = Number(state.get('isNfcCheck')) || 0;
    return { id: Number(state.projectId), projectName: state.get('projectName') ?? '', isNfcCheck };
  }

  /** What a screen is opened with. */
  private get opening(): Pick<Screen, 'query' | 'project'> {
    const { query } = split(String(this.router.currentNavigation()?.finalUrl ?? ''));
    return { query, project: this.project };
  }

  private get isWayBack(): boolean {
    const { trigger, extras } = this.router.currentNavigation() ?? {};
    return trigger === 'popstate' || !!extras?.replaceUrl;
  }

  private showAgain(screen: Screen, outlet: IonRouterOutlet): void {
    this.screens.length = this.screens.indexOf(screen) + 1;
    screen.covers?.bringBack();
    screen.covers = undefined;
    if (!this.isWayBack) return void Object.assign(screen, this.opening);
    if (screen.isPassed) this.settled.pipe(take(1)).subscribe(() => void outlet.pop());
    if (this.isOfOther(screen)) this.projectLeft.next(screen.project);
  }

  /** The tabs show whichever project is current. */
  private isOfOther({ project, path }: Screen): boolean {
    return project.id > 0 && project.id !== this.state.projectId && !path.startsWith('/tabs');
  }
}

/** Stands before every screen. */
export const spareWork: CanActivateFn = (_route, { url }) => {
  const spared = inject(ScreenStack).spareWork(url);
  return spared === url || inject(Router).parseUrl(spared);
};

/** Called by a form as it is made: it holds work of its user until he leaves it, or until the given function says otherwise. */
export function holdWork(): (isWork: boolean) => void {
  const stack = inject(ScreenStack);
  const form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const hold = (isWork: boolean) => stack.hold(form, isWork);
  hold(true);
  inject(DestroyRef).onDestroy(() => hold(false));
  return hold;
}
