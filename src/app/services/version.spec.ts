/*
 * Checks that versions compare part by part as numbers, so 10 exceeds 2 and missing parts equal 0.
 */
import { isOlder } from './version';

it.each([
  ['5.2.0', '5.2.1', true],
  ['5.2.0', '5.10.0', true],
  ['5.2.0', '5.2.0', false],
  ['5.2.0', '5.2', false],
  ['5.2', '5.2.1', true],
  ['6.0.0', '5.9.9', false],
  ['3', 4, true],
  ['5.2.0', undefined, false],
])('%s is older than %s: %s', (version, other, older) => {
  expect(isOlder(version, other)).toBe(older);
});
