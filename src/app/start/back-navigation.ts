import { Injectable, inject } from '@angular/core';
import { NavigationSkipped, NavigationSkippedCode, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { ScreenStack } from '@app/services/screen-stack';

/**
 * In a browser the phone's own back button follows the addresses. A way back within the app takes the address of the screen
 * that is left away, or that button would lead into it again, as into a sheet that is handed in.
 */
@Injectable()
export class BackNavigation extends NavController {
  private readonly routes = inject(Router);
  private readonly screens = inject(ScreenStack);

  /** The address below now stands there twice: one press passes both. */
  readonly passing = this.routes.events.pipe(filter((event) => this.isRepeated(event))).subscribe(() => history.back());

  /** To a screen by its name, or to unsaved work that lies above it. */
  override navigateBack(...[url, options]: Parameters<NavController['navigateBack']>): Promise<boolean> {
    const wanted = Array.isArray(url) ? this.routes.createUrlTree(url) : url;
    const found = this.screens.wayBackTo(String(wanted));
    return found ? super.navigateBack(found, { replaceUrl: true, ...options }) : this.pop();
  }

  private isRepeated(event: unknown): boolean {
    const isSame = event instanceof NavigationSkipped && event.code === NavigationSkippedCode.IgnoredSameUrlNavigation;
    return isSame && this.routes.currentNavigation()?.trigger === 'popstate';
  }
}
