import { Injectable, inject } from '@angular/core';
import { NavigationSkipped, NavigationSkippedCode, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { LeaveQuestion } from '@app/services/leave-question';
import { ScreenStack } from '@app/services/screen-stack';

/**
 * When the app goes back, the URL of the closed screen is replaced in the browser's history. Otherwise, the browser's
 * back button would open the closed screen again, for example a submitted form.
 */
@Injectable()
export class BackNavigation extends NavController {
  private readonly routes = inject(Router);
  private readonly screens = inject(ScreenStack);
  private readonly question = inject(LeaveQuestion);

  /** When the app goes back, the new URL is in the browser's history twice. This skips the second entry. */
  readonly passing = this.routes.events.pipe(filter((event) => this.isRepeated(event))).subscribe(() => history.back());

  /** Goes back to the screen with this URL. If there are unsaved changes in between, it goes back only one screen. */
  override async navigateBack(...[url, options]: Parameters<NavController['navigateBack']>): Promise<boolean> {
    const wanted = Array.isArray(url) ? this.routes.createUrlTree(url) : url;
    const found = this.screens.findUrlBelow(String(wanted));
    if (!found) return this.pop();
    return (await this.mayLeave()) && super.navigateBack(found, { replaceUrl: true, ...options });
  }

  /** Goes back in the browser's history. This may leave the app if there is no screen below. */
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
