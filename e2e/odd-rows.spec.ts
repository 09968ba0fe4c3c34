import { busyDay } from './support/live';
import { open, screens } from './support/screens';
import { expect, test } from './support/test';

/** Adds null to each list of objects in the backend's replies, and removes all texts and dates from the first object. */
function spoilLists() {
  const parse = JSON.parse.bind(JSON);
  const withoutTexts = (row: object) =>
    Object.fromEntries(Object.entries(row).map(([name, value]) => [name, typeof value === 'string' ? null : (value as unknown)]));
  const spoil = (_name: string, value: unknown) => {
    const [first, ...others] = Array.isArray(value) ? (value as unknown[]) : [];
    return first && typeof first === 'object' ? [null, withoutTexts(first), ...others] : value;
  };
  JSON.parse = (text: string, revive) => parse(text, text.startsWith('{"status"') ? spoil : revive) as unknown;
}

for (const [area, urls] of Object.entries(screens)) {
  test(`null and missing texts in lists: ${area}`, async ({ page, signIn, backend, consoleErrors }) => {
    await backend.reset(busyDay);
    await signIn(page);
    await page.addInitScript(spoilLists);
    await page.goto('/blank');
    for (const url of urls) {
      await open(page, backend, url, 100);
      // Leaving a screen may close its WebSocket before that has opened.
      const errors = consoleErrors.filter((error) => !error.startsWith('WebSocket'));
      expect(errors, url).toEqual([]);
    }
  });
}
