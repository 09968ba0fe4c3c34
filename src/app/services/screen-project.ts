import { Injectable, inject } from '@angular/core';
import { Subject, filter, firstValueFrom } from 'rxjs';
import { Screen, ScreenStack } from './screen-stack';
import { Project, SignedInState } from './session/signed-in-state';

/** Stores the project in which each screen was opened, because a notification may open a screen of another project. */
@Injectable({ providedIn: 'root' })
export class ScreenProject {
  /** Emits the project of a screen when the user goes back to it from another project. */
  readonly left = new Subject<Project>();
  private readonly state = inject(SignedInState);
  private readonly stack = inject(ScreenStack);
  private readonly projects = new WeakMap<Screen, Project>();

  constructor() {
    this.stack.opened.subscribe((screen) => {
      const { below } = this.stack;
      // The user may have selected another project since the tabs were opened.
      if (below && isTabs(below)) this.projects.set(below, this.current);
      // A notification leads to the tabs from a screen of any project.
      if (isTabs(screen) && this.projects.has(screen)) this.restore(screen);
      else this.projects.set(screen, this.current);
    });
    this.stack.returned.subscribe((screen) => this.restore(screen));
  }

  /**
   * Resolves when the user sees the screen around `part`, and its project is the current one. Await it before requests
   * that the user has not started.
   */
  async whenCurrent(part: HTMLElement): Promise<void> {
    const screen = this.stack.find(part);
    if ((screen && screen !== this.stack.top) || this.isAway(part))
      await firstValueFrom(this.stack.settled.pipe(filter(() => screen === this.stack.top)));
  }

  isAway(part: HTMLElement): boolean {
    const screen = this.stack.find(part);
    // While the tabs are visible, they show the current project.
    return !!screen && !isTabs(screen) && this.isOther(screen);
  }

  private get current(): Project {
    const { state } = this;
    const isNfcCheck = Number(state.get('isNfcCheck')) || 0;
    return { id: Number(state.projectId), projectName: state.get('projectName') ?? '', isNfcCheck };
  }

  private restore(screen: Screen): void {
    if (this.isOther(screen)) this.left.next(this.projects.get(screen)!);
  }

  private isOther(screen: Screen): boolean {
    const { id = 0 } = this.projects.get(screen) ?? {};
    return id > 0 && id !== this.state.projectId;
  }
}

const isTabs = ({ path }: Screen) => path.startsWith('/tabs');
