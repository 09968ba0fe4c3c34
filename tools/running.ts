import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { BackendControl } from '../e2e/support/backend';
import { root } from './processes';

/** Ports of the backends that were started in this checkout, newest first. */
const file = join(root, 'dist/backend-ports');

function readPorts(): string[] {
  try {
    return readFileSync(file, 'utf8').split(' ');
  } catch {
    return [];
  }
}

export function savePort(port: number): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, [...new Set([String(port), ...readPorts()])].slice(0, 9).join(' '));
}

/** Finds the running backend of this checkout that was started last. */
export async function findRunningBackend(): Promise<BackendControl> {
  for (const port of readPorts()) {
    const url = `http://localhost:${port}`;
    const answers = await fetch(`${url}/settings.js`).then(
      ({ ok }) => ok,
      () => false,
    );
    if (answers) return new BackendControl(url);
  }
  console.error('The app is not running. Start it with "npm start".');
  process.exit(1);
}
