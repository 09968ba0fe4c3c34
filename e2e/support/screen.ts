import type { Page } from '@playwright/test';

/** The screen of this name that no other covers. */
export const shown = (page: Page, screen: string) => page.locator(`${screen}:not(.ion-page-hidden)`);
