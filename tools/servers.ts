import { createServer, type AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { startBackend } from '../backend/server';
import { accounts, firstPassword } from '../backend/site/people';
import { workday } from '../backend/site/time';
import { build } from './build';
import { notePort } from './running';
import { serveApp } from './serve';

/** Reachable from a phone in the same network, too. */
const host = '0.0.0.0';

function tryPort(port: number): Promise<number | undefined> {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(undefined));
    probe.listen(port, host, () => {
      const found = (probe.address() as AddressInfo).port;
      probe.close(() => resolve(found));
    });
  });
}

/** The port that the setting names; without one the usual port, or any free one when that is taken. */
async function choosePort(setting: string, usual: number): Promise<number> {
  const wanted = Number(process.env[setting]);
  const port = wanted ? await tryPort(wanted) : ((await tryPort(usual)) ?? (await tryPort(0)));
  if (!port) throw new Error(`Port ${wanted} of the setting ${setting} is taken.`);
  return port;
}

export async function startServers() {
  const appPort = await choosePort('APP_PORT', 8000);
  const backend = await startBackend({ port: await choosePort('BACKEND_PORT', 8100), host });
  notePort(backend.port);
  return { appPort, backend, host };
}

export function announce(port: number, backendPort: number) {
  const outside = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? []);
  const others = outside.filter(({ family, internal }) => family === 'IPv4' && !internal);
  console.log(`\nThe app:    http://localhost:${port}`);
  for (const { address } of others) console.log(`On a phone: http://${address}:${port}`);
  console.log(`Labels to scan: http://${others[0]?.address ?? 'localhost'}:${backendPort}/labels`);
  console.log(`\nSign in with the password ${firstPassword} as`);
  for (const { loginName, phone, note } of accounts) console.log(`  ${loginName.padEnd(10)} ${phone}  ${note}`);
}

/** A backend and an app of their own on free ports, for tests, pictures and measurements. */
export async function startTrial(configuration: 'production' | 'development', log?: (line: string) => void) {
  const [folder, backend] = await Promise.all([build(configuration), startBackend({ log, clock: workday })]);
  const backendUrl = `http://127.0.0.1:${backend.port}`;
  const serve = async (folder: string) => {
    const app = await serveApp({ folder, backendPort: backend.port, port: 0 });
    return { folder, appUrl: `http://127.0.0.1:${app.port}`, backendUrl, close: app.close };
  };
  const app = await serve(folder);
  return {
    ...app,
    /** Another build, beside the first. */
    serve,
    close: async () => {
      app.close();
      await backend.close();
    },
  };
}
