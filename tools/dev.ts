/*
 * Starts the servers, then `ng serve` in front of them, and ends with the exit code of `ng serve`.
 */
import { start } from './processes';
import { printUrls, startServers } from './servers';

const { backend, appPort, host } = await startServers();
const args = ['serve', '--port', String(appPort), '--host', host, '--proxy-config', 'tools/dev-proxy.mjs'];
// The code is null if a signal ended the process, which counts as a failure here.
start('ng', args, 'inherit', { BACKEND_PORT: String(backend.port) }).once('exit', (code) => process.exit(code ?? 1));
printUrls(appPort, backend.port);
