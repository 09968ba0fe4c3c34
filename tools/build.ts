import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { stripVTControlCharacters } from 'node:util';
import { root, run } from './processes';

const sources = ['src', 'angular.json', 'package-lock.json', 'tsconfig.json', 'tsconfig.app.json'];
/** Joins small files: otherwise the browser loads about 60 of them before the first screen. */
const env = { NG_BUILD_OPTIMIZE_CHUNKS: '1' };
const folders = { production: 'dist/app', development: 'dist/dev' };

function changedAt(path: string): number {
  const stats = statSync(path, { throwIfNoEntry: false });
  if (!stats?.isDirectory()) return stats?.mtimeMs ?? 0;
  return Math.max(stats.mtimeMs, ...readdirSync(path).map((name) => changedAt(join(path, name))));
}

function isStale(lockFile: string) {
  try {
    process.kill(Number(readFileSync(lockFile, 'utf8')), 0);
    return false;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ESRCH';
  }
}

/** Two builds at the same time would write to the same files. */
async function lock(file: string) {
  for (;;) {
    try {
      writeFileSync(file, String(process.pid), { flag: 'wx' });
      return;
    } catch {
      if (isStale(file)) rmSync(file, { force: true });
      else await sleep(200);
    }
  }
}

/** Builds the app if its sources have changed since the last build. Returns the output folder. */
export async function build(configuration: keyof typeof folders): Promise<string> {
  const folder = join(root, folders[configuration]);
  mkdirSync(join(root, 'dist'), { recursive: true });
  const lockFile = `${folder}.lock`;
  await lock(lockFile);
  try {
    const newest = Math.max(...sources.map((path) => changedAt(join(root, path))));
    if (changedAt(join(folder, 'index.html')) > newest) return folder;
    console.log(`Building the app (${configuration}) ...`);
    const { ok, output } = await run('ng', ['build', '--configuration', configuration], env);
    if (!ok) throw new Error(stripVTControlCharacters(output));
    return folder;
  } finally {
    rmSync(lockFile, { force: true });
  }
}

/** Builds the app from an older commit, but with the current packages. Returns the output folder. */
export async function buildCommit(commit: string): Promise<string> {
  const step = async (command: string, args: string[], cwd = root) => {
    const { ok, output } = await run(command, args, env, cwd);
    if (!ok) throw new Error(stripVTControlCharacters(output));
    return output.trim();
  };
  // The folder is named after the commit's hash, because a branch name can later mean another commit.
  const folder = join(root, 'dist', await step('git', ['rev-parse', '--verify', `${commit}^{commit}`]));
  const app = join(folder, folders.production);
  if (existsSync(join(app, 'index.html'))) return app;
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  console.log(`Building the app of ${commit} ...`);
  const archive = join(folder, 'sources.tar');
  await step('git', ['archive', '--output', archive, commit]);
  await step('tar', ['-xf', archive, '-C', folder]);
  await step('ng', ['build'], folder);
  return app;
}
