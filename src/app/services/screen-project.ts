import { Injectable, inject } from '@angular/core';
import { Subject, filter, firstValueFrom } from 'rxjs';
import { Screen, ScreenStack } from './screen-stack';
import { Project, SignedInState } from './session/signed-in-state';

/** In which project each screen was opened: a notice may lead to another one, above a screen of the current one. */
@Injectable({ providedIn: 'root' })
export class ScreenProject {
  /** Emits the project of a screen to which the user goes back from another project. */
  readonly left = new Subject<Project>();
  private readonly state = inject(SignedInState);
  private readonly stack = inject(ScreenStack);
  private readonly projects = new WeakMap<Screen, Project>();

  constructor() {
    this.stack.opened.subscribe((screen) => this.projects.set(screen, this.current));
    this.stack.returned.subscribe((screen) => {
      if (this.isOther(screen)) this.left.next(this.projects.get(screen)!);
    });
  }

  /** Resolves when the current project is that of this element's screen. Awaited before requests that no tap has caused. */
  async whenCurrent(part: HTMLElement): Promise<void> {
    const screen = this.stack.find(part);
    if (this.isAway(part)) await firstValueFrom(this.stack.settled.pipe(filter(() => screen === this.stack.top)));
  }

  isAway(part: HTMLElement): boolean {
    const screen = this.stack.find(part);
    return !!screen && this.isOther(screen);
  }

  private get current(): Project {
    const { state } = this;
    const isNfcCheck = Number(state.get('isNfcCheck')) || 0;
    return { id: Number(state.projectId), projectName: state.get('projectName') ?? '', isNfcCheck };
  }

  /** The tabs show whichever project is current. */
  private isOther(screen: Screen): boolean {
    const { id = 0 } = this.projects.get(screen) ?? {};
    return id > 0 && id !== this.state.projectId && !screen.path.startsWith('/tabs');
  }
}
