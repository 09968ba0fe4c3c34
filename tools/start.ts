/*
 * Builds the app for production, starts the backend and the app server and prints their URLs.
 */
import { build } from './build';
import { printUrls, startServers } from './servers';
import { serveApp } from './serve';

const folder = await build('production');
const { backend, appPort, host } = await startServers();
const app = await serveApp({ folder, backendPort: backend.port, port: appPort, host });
printUrls(app.port, backend.port);
