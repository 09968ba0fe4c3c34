import { Injectable, inject } from '@angular/core';
import { NavigationSkipped, NavigationSkippedCode, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { LeaveQuestion } from '@app/services/leave-question';
import { ScreenStack } from '@app/services/screen-stack';

/**
 * All ways back within the app. The URL of the screen below replaces that of the screen that closes: otherwise a browser's back
 * button would lead into the closed screen again, for example a form that was handed in.
 */
@Injectable()
export class BackNavigation extends NavController {
  private readonly routes = inject(Router);
  private readonly screens = inject(ScreenStack);
  private readonly question = inject(LeaveQuestion);

  /** The URL of the screen below is in the browser's history twice then: one press goes back past both. */
  readonly passing = this.routes.events.pipe(filter((event) => this.isRepeated(event))).subscribe(() => history.back());

  /** Goes back to the URL of a screen, or to unsaved work that lies above that screen. */
  override async navigateBack(...[url, options]: Parameters<NavController['navigateBack']>): Promise<boolean> {
    const wanted = Array.isArray(url) ? this.routes.createUrlTree(url) : url;
    const found = this.screens.wayBackTo(String(wanted));
    if (!found) return this.pop();
    return (await this.mayLeave()) && super.navigateBack(found, { replaceUrl: true, ...options });
  }

  /** Goes back in the browser's history: with no screen below, that may lead out of the app. */
  override back(): void {
    void this.mayLeave().then((mayLeave) => mayLeave && super.back());
  }

  private async mayLeave(): Promise<boolean> {
    const { top } = this.screens;
    return !top || this.question.mayClose(top.element);
  }

  private isRepeated(event: unknown): boolean {
    const isSame = event instanceof NavigationSkipped && event.code === NavigationSkippedCode.IgnoredSameUrlNavigation;
    return isSame && this.routes.currentNavigation()?.trigger === 'popstate';
  }
}
