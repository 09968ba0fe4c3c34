import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { BackendControl } from '../e2e/support/backend';
import { root } from './processes';

/** The ports of the backends that were started last in this checkout, the newest first. */
const file = join(root, 'dist/backend-ports');

function readPorts(): string[] {
  try {
    return readFileSync(file, 'utf8').split(' ');
  } catch {
    return [];
  }
}

export function notePort(port: number): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, [...new Set([String(port), ...readPorts()])].slice(0, 9).join(' '));
}

/** The backend of the app that runs in this checkout; of several, the one that was started last. */
export async function findRunning(): Promise<BackendControl> {
  for (const port of readPorts()) {
    const url = `http://localhost:${port}`;
    const answers = await fetch(`${url}/settings.js`).then(
      ({ ok }) => ok,
      () => false,
    );
    if (answers) return new BackendControl(url);
  }
  console.error('No app runs here. "npm start" starts one.');
  process.exit(1);
}
