import { createReadStream, statSync } from 'node:fs';
import { createServer, get, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** Host of the backend, as the client can reach it: the host name of the request with the backend's port. */
function backendHost(request: IncomingMessage, backendPort: number) {
  return `${request.headers.host?.replace(/:\d+$/, '')}:${backendPort}`;
}

function sendSettings(request: IncomingMessage, response: ServerResponse, backendPort: number) {
  const headers = { host: backendHost(request, backendPort) };
  get({ port: backendPort, path: '/settings.js', headers }, (settings) => {
    response.writeHead(settings.statusCode ?? 502, { 'content-type': types['.js'], 'cache-control': 'no-store' });
    settings.pipe(response);
  }).on('error', () => response.writeHead(502).end());
}

function isFile(path: string): boolean {
  try {
    return statSync(path).isFile();
  } catch {
    return false;
  }
}

/**
 * Path of a requested file. Returns undefined for URLs that could leave the app's folder, such as
 * `http://x/../../etc/passwd`.
 */
function pathOf({ url = '/' }: IncomingMessage): string | undefined {
  try {
    const path = decodeURIComponent(new URL(url, 'http://app').pathname);
    return /[\\\0]|\.\.\//.test(path) ? undefined : path;
  } catch {
    return undefined;
  }
}

function sendFile(path: string, response: ServerResponse, folder: string) {
  const file = join(folder, path);
  const found = isFile(file);
  // Route parameters after a ";" can look like a file extension.
  if (!found && extname(path.split(';')[0])) {
    response.writeHead(404).end();
    return;
  }
  const name = found ? file : join(folder, 'index.html');
  response.writeHead(200, { 'content-type': types[extname(name)] ?? 'application/octet-stream', 'cache-control': 'no-cache' });
  createReadStream(name)
    .on('error', () => response.destroy())
    .pipe(response);
}

interface AppServerOptions {
  folder: string;
  backendPort: number;
  /** 0 selects a free port. */
  port: number;
  host?: string;
}

/** Serves a build of the app. Its `settings.js` comes from the backend. */
export function serveApp({ folder, backendPort, port, host = '127.0.0.1' }: AppServerOptions) {
  const server = createServer((request, response) => {
    const path = pathOf(request);
    if (path === undefined) response.writeHead(400).end();
    else if (path === '/settings.js') sendSettings(request, response, backendPort);
    else sendFile(path, response, folder);
  });
  // Otherwise, the server might close an idle connection just as a client sends its next request.
  server.keepAliveTimeout = 0;
  return new Promise<{ port: number; close(): void }>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, () => {
      const close = () => {
        server.close();
        server.closeAllConnections();
      };
      resolve({ port: (server.address() as AddressInfo).port, close });
    });
  });
}
