// Runs before the packages are installed, so it uses only Node's own modules.
import { spawnSync } from 'node:child_process';
import { existsSync, lstatSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const root = join(import.meta.dirname, '..');

/** @param {string} file */
const readJson = (file) => JSON.parse(readFileSync(file, 'utf8'));

/** @param {string} name */
function onPath(name) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, name)).find((file) => existsSync(file));
}

/**
 * @param {string} command
 * @param {string[]} args
 */
function run(command, args) {
  console.log(`> ${command} ${args.join(' ')}`);
  const { status } = spawnSync(command, args, {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: process.platform === 'win32',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
  if (status !== 0) throw new Error(`"${command} ${args.join(' ')}" failed`);
}

/** Installs the packages in package.json that are missing or have another version. */
export function installPackages() {
  const folder = join(root, 'node_modules');
  const present = lstatSync(folder, { throwIfNoEntry: false });
  // A linked `node_modules` belongs to another checkout, which installs its own packages.
  if (present?.isSymbolicLink()) return;
  const { dependencies, devDependencies } = readJson(join(root, 'package.json'));
  const missing = Object.entries({ ...dependencies, ...devDependencies }).some(([name, version]) => {
    const installed = join(folder, name, 'package.json');
    return !existsSync(installed) || readJson(installed).version !== version;
  });
  if (!missing) return;
  const install = present ? ['install', '--no-save'] : ['ci'];
  run('npm', [...install, '--no-audit', '--no-fund']);
}

/** @returns {string | undefined} */
export function findChromium() {
  // The headless shell comes first, because tests run about 25 % faster in it.
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  return process.env.CHROMIUM ?? names.map(onPath).find(Boolean);
}

function hasChineseFont() {
  if (process.platform !== 'linux') return true;
  return Boolean(spawnSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' }).stdout?.trim());
}

/** Installs Chromium and a Chinese font if they are missing. */
export function installBrowser() {
  const wanted = [
    ...(findChromium() ? [] : ['chromium-headless-shell']),
    ...(hasChineseFont() ? [] : ['fontconfig', 'fonts-noto-cjk']),
  ];
  if (wanted.length === 0) return;
  if (process.getuid?.() !== 0 || !onPath('apt-get')) {
    throw new Error(
      `Please install ${wanted.join(', ')} (on Debian: sudo apt-get install ${wanted.join(' ')}). ` +
        'If Chromium is not on PATH, set the environment variable CHROMIUM to its path.',
    );
  }
  run('apt-get', ['update', '-q']);
  run('apt-get', ['install', '-qy', '--no-install-recommends', ...wanted]);
}
