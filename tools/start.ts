import { build } from './build';
import { announce, startServers } from './servers';
import { serveApp } from './serve';

const folder = await build('production');
const { backend, appPort, host } = await startServers();
const app = await serveApp({ folder, backendPort: backend.port, port: appPort, host });
announce(app.port, backend.port);
