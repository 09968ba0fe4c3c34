import { DOCUMENT, Directive, inject } from '@angular/core';
import { PRIMARY_OUTLET, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BrowserService } from '@app/platform/browser';

/**
 * Stands on whatever shows a text of the backend's editors. A link in it must not replace the app, as it would by itself:
 * one to a screen opens that screen, any other one the browser.
 */
@Directive({ selector: '[appRichLinks]', host: { '(click)': 'follow($event)' } })
export class RichLinksDirective {
  private readonly navigation = inject(NavController);
  private readonly browser = inject(BrowserService);
  private readonly router = inject(Router);
  private readonly origin = new URL(inject(DOCUMENT).baseURI).origin;

  follow(event: Event): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    // A row that holds the text opens something of its own.
    event.stopPropagation();
    if (!URL.canParse(link.href)) return;
    const { origin, pathname, search } = new URL(link.href);
    if (origin !== this.origin) void this.browser.openInApp(link.href);
    else void this.openScreen(pathname + search).catch(() => undefined);
  }

  private async openScreen(url: string): Promise<void> {
    const screen = this.router.parseUrl(url).root.children[PRIMARY_OUTLET]?.segments[0]?.path;
    // The sign-in screen ends the session.
    if (screen && screen !== 'login') await this.navigation.navigateForward(url);
  }
}
