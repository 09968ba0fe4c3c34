import { DOCUMENT, Directive, inject } from '@angular/core';
import { PRIMARY_OUTLET, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BrowserService } from '@app/platform/browser';

/**
 * For elements that show HTML from the backend. Links to screens of the app are opened by the router, and other links in the
 * browser, so that they don't replace the app.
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
    // Prevents the click from also triggering the list row that contains the text.
    event.stopPropagation();
    if (!URL.canParse(link.href)) return;
    const { origin, pathname, search } = new URL(link.href);
    if (origin !== this.origin) void this.browser.openInApp(link.href);
    else void this.openScreen(pathname + search).catch(() => undefined);
  }

  private async openScreen(url: string): Promise<void> {
    const screen = this.router.parseUrl(url).root.children[PRIMARY_OUTLET]?.segments[0]?.path;
    // The login screen would log the user out.
    if (screen && screen !== 'login') await this.navigation.navigateForward(url);
  }
}
