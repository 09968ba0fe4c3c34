/*
 * Checks that the second tap of a double tap, which lands where a closing overlay was, triggers
 * nothing on the screen beneath. A table describes how to open each kind of overlay and which
 * button closes it, and one loop turns every entry into a test. Each test records the clicks that
 * reach the page, taps the same spot twice and expects an empty record.
 */
import type { Locator, Page } from '@playwright/test';
import { leavingQuestion } from './support/alert';
import { expect, test } from './support/test';

/** A tap can only reach the screen behind an overlay while the overlay fades out, so these tests need animations. */
test.beforeEach(({ context }) => context.addInitScript(() => sessionStorage.removeItem('ionic-persist-config')));

interface Case {
  address: string;
  open: (page: Page) => Promise<unknown>;
  /**
   * Called only after `open`, and must give the button that closes the overlay.
   */
  closes: (page: Page) => Locator;
}

const cases: Record<string, Case> = {
  'a menu under a button': {
    address: '/offline-list',
    open: (page) => page.getByLabel('更多').tap(),
    closes: (page) => page.locator('ion-popover button').first(),
  },
  'a question': {
    address: '/feedback',
    // The text makes the form unsaved, so that going back raises the question.
    open: async (page) => {
      await page.getByRole('textbox').first().fill('好');
      await page.getByLabel('返回').tap();
    },
    closes: (page) => leavingQuestion(page).getByText('取消'),
  },
  'a choice of actions': {
    address: '/feedback',
    open: (page) => page.getByLabel('拍照').tap(),
    closes: (page) => page.locator('ion-action-sheet').getByText('取消'),
  },
  'a select': {
    address: '/publish-task',
    open: (page) => page.locator('ion-select').first().tap(),
    closes: (page) => page.locator('ion-alert').getByText('确定'),
  },
  'a picker': {
    address: '/add-watergage',
    open: (page) => page.getByRole('button', { name: '巡查点名称' }).tap(),
    closes: (page) => page.locator('ion-modal').getByLabel('返回'),
  },
  'the filters of a list': {
    address: '/fault-repair',
    open: (page) => page.getByLabel('筛选').tap(),
    closes: (page) => page.locator('ion-menu').getByText('确定'),
  },
};

for (const [name, { address, open, closes }] of Object.entries(cases)) {
  test(`a double tap that closes ${name} does nothing beneath`, async ({ page, signIn }) => {
    await signIn(page);
    await page.goto(address, { waitUntil: 'networkidle' });
    await open(page);
    const button = closes(page);
    // Waits until the button has stopped moving.
    await button.tap({ trial: true });
    // Measured before the first tap, because the button may have no box once its overlay closes.
    const { x, y, width, height } = (await button.boundingBox())!;
    // The handle keeps the array alive in the page, so later clicks are still added to it and can
    // be read at the end.
    const passed = await page.evaluateHandle(() => {
      const taps: string[] = [];
      const note = ({ target }: Event) => {
        const element = target as Element;
        // Clicks inside a menu belong to the overlay itself, even when the menu lies within the
        // outlet.
        if (element.closest('ion-router-outlet') && !element.closest('ion-menu')) taps.push(element.outerHTML);
      };
      // Capturing on the document sees a click before handlers of the elements can stop it.
      document.addEventListener('click', note, { capture: true });
      return taps;
    });
    // The second tap comes about 220 ms after the first, and the check follows it without a pause.
    for (const pause of [220, 0]) {
      await page.touchscreen.tap(x + width / 2, y + height / 2);
      await page.waitForTimeout(pause);
    }
    await expect(button).toBeHidden();
    expect(await passed.jsonValue()).toEqual([]);
  });
}
