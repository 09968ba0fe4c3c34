// The way into every npm command: installs what is missing, then runs the TypeScript file of that name.
import { installBrowser, installPackages } from './install.mjs';

const command = process.argv[2];

// npm passes an order to end on to its shell only, which leaves this process behind.
const parent = process.ppid;
setInterval(() => process.ppid === parent || process.exit(1), 500).unref();

try {
  installPackages();
  if (command !== 'start' && command !== 'dev') installBrowser();
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}
const { register } = await import('tsx/esm/api');
register();
await import(`./${command}.ts`);
