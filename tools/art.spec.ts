/*
 * Checks that the pictures named in the app's sources, and the message icons of the device kinds,
 * exist below `src`.
 */
import assert from 'node:assert/strict';
import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { deviceKinds } from '../src/app/kinds';
import { root } from './processes';

test('all pictures that the app uses exist', () => {
  const folder = join(root, 'src/app');
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!spec)\.(ts|html|scss)$/.test(file),
  );
  const named = files.flatMap(
    (file) => readFileSync(join(folder, file), 'utf8').match(/assets\/[\w/.-]+\.(svg|png|jpg|webp)\b/g) ?? [],
  );
  // These icons are bare file names without `assets/`, so the pattern above can't find them.
  const ofMessages = deviceKinds.flatMap(({ messages }) => (messages?.icon ? `assets/img/messages/${messages.icon}` : []));
  // If the pattern stopped matching, the list would be empty and the comparison below would prove
  // nothing.
  assert.ok(named.length > 100);
  assert.deepEqual(
    [...named, ...ofMessages].filter((path) => !existsSync(join(root, 'src', path))),
    [],
  );
});
