// The way into every npm command: installs what is missing, then runs the TypeScript file of that name.
import { installBrowser, installPackages } from './install.mjs';

const command = process.argv[2];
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
