import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

export const limit = 235;

/** Compressed size in kB of all files that are loaded before the first screen. */
export function initialDownload(folder: string): number {
  const files = new Set(['index.html']);
  let bytes = 0;
  for (const file of files) {
    const content = readFileSync(join(folder, file));
    bytes += gzipSync(content).length;
    const loaded = file.endsWith('.html') ? /(?:src|href)="([^"/]+\.(?:js|css))"/g : /(?:from|import)\s*"\.\/([^"]+\.js)"/g;
    if (!file.endsWith('.css')) for (const [, name] of content.toString().matchAll(loaded)) files.add(name);
  }
  return Math.round(bytes / 1000);
}
