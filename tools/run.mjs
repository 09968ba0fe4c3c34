// Entry point of the npm commands. Installs missing packages, then runs the TypeScript file with the command's name.
import { installBrowser, installPackages } from './install.mjs';

const command = process.argv[2];

// When npm is stopped, it ends only its shell, so this process has to notice that its parent has changed.
const parent = process.ppid;
setInterval(() => process.ppid === parent || process.exit(1), 500).unref();

try {
  installPackages();
  if (['test', 'shot', 'bench'].includes(command)) installBrowser();
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}
const { register } = await import('tsx/esm/api');
register();
await import(`./${command}.ts`);
