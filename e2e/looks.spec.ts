/*
 * Checks that enlarged text stays readable on a phone with a notch. The page is prepared first,
 * then each screen is opened and measured until no hidden text is left. The simulated safe areas
 * and the measured limits come from the same insets, so they can't drift apart. The preparation
 * has to precede the navigation, as its script only runs in documents that are loaded afterwards.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

/** Safe areas of the screen, in pixels. */
const insets = { top: 47, bottom: 34 };

/** Simulates a phone with a notch, a home indicator and a large font size. */
async function beLargeType(page: Page) {
  // Sessions of the DevTools protocol exist in Chromium only, so this test can't run in other
  // browsers.
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets });
  await page.addInitScript(() => {
    // An init script runs before the page is parsed, when there may be no head to append to yet.
    document.addEventListener('readystatechange', () => {
      const style = document.createElement('style');
      style.textContent = 'html body, html body * { text-size-adjust: 130% !important }';
      document.head.append(style);
    });
  });
}

/** Texts that are outside the safe areas, outside the screen or cut off. */
const hiddenTexts = (page: Page) =>
  page.evaluate(({ top, bottom }) => {
    const shown = [...document.querySelectorAll('.ion-page:not(.ion-page-hidden) :not([inert], [inert] *)')].filter((element) => {
      // Only elements with a text node of their own count. Otherwise each ancestor would be
      // reported along with the element that holds the text.
      const hasText = [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim());
      return hasText && element.checkVisibility({ visibilityProperty: true, opacityProperty: true });
    });
    const isHidden = (element: Element) => {
      // A range measures the text itself, whereas the box of the element also includes its
      // padding.
      const range = document.createRange();
      range.selectNodeContents(element);
      const text = range.getBoundingClientRect();
      const { fontSize, overflowX, textOverflow } = getComputedStyle(element);
      // Space above and below the letters of a line.
      const air = parseFloat(fontSize) / 4;
      // An ellipsis is accepted as a deliberate cut. The extra pixel allows for rounding: a scroll
      // width of 101 in a box of 100 passes, 102 doesn't.
      const isCut = overflowX === 'hidden' && textOverflow !== 'ellipsis' && element.scrollWidth > element.clientWidth + 1;
      const scrolls = element.closest('ion-content');
      // Text inside ion-content can be scrolled into view, so its vertical position doesn't
      // matter. For other text of 20px, air is 5, so a top of 42 still passes with the inset of
      // 47, and 41 fails.
      const isCovered = !scrolls && (text.top + air < top || text.bottom - air > innerHeight - bottom);
      return isCut || isCovered || text.left < 0 || text.right > innerWidth;
    };
    return shown.filter(isHidden).map((element) => element.textContent?.trim());
  }, insets);

const screens = {
  '/tabs/tab1': '设备管理',
  '/tabs/tab2': '消防维保日报',
  '/download-list': '全部下载',
  '/fire-list': '更多主机信息',
  '/smoke-event': '批量处理',
};

test('large text is not cut off, and stays clear of the notch and the home indicator', async ({ page, signIn }) => {
  await signIn(page);
  await beLargeType(page);
  for (const [address, text] of Object.entries(screens)) {
    await page.goto(address);
    await expect(page.getByText(text).first()).toBeVisible();
    // Polled because the layout may still be settling; the address in the message tells which
    // screen failed.
    await expect.poll(() => hiddenTexts(page), { message: address }).toEqual([]);
  }
});
