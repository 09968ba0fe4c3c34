/*
 * Runs the app server on a temporary folder and sends it raw requests over a socket, to check
 * which paths give a file, which fall back to index.html and which must not reach the file placed
 * beside the folder.
 */
import assert from 'node:assert/strict';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { test } from 'node:test';
import { serveApp } from './serve';

/** Sends a request without normalising the URL, unlike HTTP clients. */
function ask(port: number, target: string) {
  const socket = connect(port, '127.0.0.1');
  socket.write(`GET ${target} HTTP/1.1\r\nhost: x\r\nconnection: close\r\n\r\n`);
  return text(socket);
}

test('only files of the app are served', async (context) => {
  const around = mkdtempSync(join(tmpdir(), 'serve-'));
  const folder = join(around, 'app');
  mkdirSync(folder);
  writeFileSync(join(around, 'secret'), 'top secret');
  writeFileSync(join(folder, 'index.html'), 'the app');
  writeFileSync(join(folder, 'a b.js'), 'a script');
  const server = await serveApp({ folder, backendPort: 1, port: 0 });
  context.after(() => {
    server.close();
    rmSync(around, { recursive: true });
  });
  assert.match(await ask(server.port, '/tabs/tab1?x=1'), /the app/);
  // The extension .svg comes after the ";", so sendFile looks only at "/slider" and falls back to
  // index.html.
  assert.match(await ask(server.port, '/slider;imgSrcs=http:%2F%2Fx%2Fa.svg'), /the app/);
  assert.match(await ask(server.port, '/a%20b.js'), /a script/);
  // The name has 259 characters, more than common file systems allow. The error of statSync must
  // end as a 404.
  assert.match(await ask(server.port, `/${'a'.repeat(256)}.js`), /404/);
  for (const target of [
    'http://x/../secret',
    '/../secret',
    '/..%2fsecret',
    '/%2e%2e/secret',
    '/..%5csecret',
    '//../secret',
    '..',
  ]) {
    assert.doesNotMatch(await ask(server.port, target), /top secret/, target);
  }
  // While a new build replaces the old one, the file is missing for a moment.
  rmSync(join(folder, 'index.html'));
  // The stream fails to open before anything was sent, and sendFile then destroys the connection.
  assert.equal(await ask(server.port, '/'), '');
});
