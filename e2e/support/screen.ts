import type { Page } from '@playwright/test';

/** Finds a screen that is not covered by another one. */
export const shown = (page: Page, screen: string) => page.locator(`${screen}:not(.ion-page-hidden)`);
