/*
 * Starts the backend and the app in two arrangements. For normal use, startServers chooses the
 * ports, starts the backend and saves its port so that other commands can find it; its caller
 * serves the app on the returned port and then calls printUrls. For trials, startTrial makes a
 * build and serves it with a backend of its own, whose port is not saved.
 */
import { createServer, type AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { startBackend } from '../backend/server';
import { accounts, firstPassword } from '../backend/site/people';
import { testTime } from '../backend/site/time';
import { build } from './build';
import { savePort } from './running';
import { serveApp } from './serve';

/** Allows connections from phones in the same network. */
const host = '0.0.0.0';

/**
 * Listens on the port for a moment to see whether it is free. For port 0 the system picks one, so
 * the result is the port that was bound.
 */
function tryPort(port: number): Promise<number | undefined> {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(undefined));
    probe.listen(port, host, () => {
      const found = (probe.address() as AddressInfo).port;
      // Resolves only after the probe has closed, because the caller wants to bind the same port.
      probe.close(() => resolve(found));
    });
  });
}

/**
 * Returns the port in the environment variable. Without one, returns the usual port, or any free port if that is in
 * use.
 */
async function choosePort(setting: string, usual: number): Promise<number> {
  const wanted = Number(process.env[setting]);
  // With APP_PORT unset, 8000 is tried and then any free port. A port from the variable gets no
  // substitute, so the error below can name it.
  const port = wanted ? await tryPort(wanted) : ((await tryPort(usual)) ?? (await tryPort(0)));
  if (!port) throw new Error(`Port ${wanted} (${setting}) is already in use.`);
  return port;
}

export async function startServers() {
  const appPort = await choosePort('APP_PORT', 8000);
  const backend = await startBackend({ port: await choosePort('BACKEND_PORT', 8100), host });
  savePort(backend.port);
  return { appPort, backend, host };
}

export function printUrls(port: number, backendPort: number) {
  const outside = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? []);
  const others = outside.filter(({ family, internal }) => family === 'IPv4' && !internal);
  console.log(`\nThe app:    http://localhost:${port}`);
  for (const { address } of others) console.log(`On a phone: http://${address}:${port}`);
  console.log(`Labels to scan: http://${others[0]?.address ?? 'localhost'}:${backendPort}/labels`);
  console.log(`\nSign in with the password ${firstPassword} as`);
  for (const { loginName, phone, note } of accounts) console.log(`  ${loginName.padEnd(10)} ${phone}  ${note}`);
}

/** Starts a separate backend and app on free ports, for tests, screenshots and benchmarks. */
export async function startTrial(configuration: 'production' | 'development', log?: (line: string) => void) {
  const [folder, backend] = await Promise.all([build(configuration), startBackend({ log, clock: testTime })]);
  const backendUrl = `http://127.0.0.1:${backend.port}`;
  const serve = async (folder: string) => {
    const app = await serveApp({ folder, backendPort: backend.port, port: 0 });
    return { folder, appUrl: `http://127.0.0.1:${app.port}`, backendUrl, close: app.close };
  };
  const app = await serve(folder);
  return {
    ...app,
    /** Serves another build with the same backend. */
    serve,
    // Stands after the spread and so replaces the app's own close. Servers made later with serve
    // have to be closed by the caller.
    close: async () => {
      app.close();
      await backend.close();
    },
  };
}
