import { busyDay } from './support/live';
import { open, screens } from './support/screens';
import { expect, test } from './support/test';

/** Puts an empty row before each list of the backend, and takes all texts and dates from its first row. */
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
  test(`an empty row, or one without texts, breaks no screen of ${area}`, async ({ page, signIn, backend, consoleErrors }) => {
    await backend.reset(busyDay);
    await signIn(page);
    await page.addInitScript(spoilLists);
    await page.goto('/blank');
    for (const url of urls) {
      await open(page, backend, url, 100);
      // A live connection may be closed before it has opened.
      const errors = consoleErrors.filter((error) => !error.startsWith('WebSocket'));
      expect(errors, url).toEqual([]);
    }
  });
}
