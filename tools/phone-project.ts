import { existsSync, readFileSync, readdirSync, rmSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { runInThisContext } from 'node:vm';
import sharp from 'sharp';
import { root, run } from './processes';

type PhonePlatform = 'android' | 'ios';

const pictures: Record<PhonePlatform, string> = { android: 'app/src/main/res', ios: 'App/App/Assets.xcassets' };
const white = '#ffffff';

/** The host in the URLs on labels, which is that of the backend. */
async function labelHost(): Promise<string> {
  Object.assign(globalThis, { window: globalThis });
  runInThisContext(readFileSync(join(root, 'src/settings.js'), 'utf8'));
  const { environment } = await import('../src/environments/environment');
  return new URL(environment.baseUrl3).hostname;
}

/** Replaces the template's icons and splash screens with ours, in the same sizes. */
async function drawPictures(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.png'));
  await Promise.all(
    files.map(async (file) => {
      const path = join(folder, file);
      const { width, height } = await sharp(path).metadata();
      const source = join(root, 'resources', /splash/.test(file) ? 'splash.png' : 'icon.png');
      // Android crops the foreground of an icon, so it needs a margin.
      const edge = file.includes('foreground') ? Math.round(width / 6) : 0;
      const picture = sharp(source)
        .resize(width - 2 * edge, height - 2 * edge)
        .extend({ top: edge, bottom: edge, left: edge, right: edge, background: white });
      await writeFile(path, await picture.png().toBuffer());
    }),
  );
}

/** Excludes the app's data, which includes access tokens, from backups. On iOS, this is only possible in code. */
async function keepOutOfBackups(project: string) {
  const file = join(project, 'App/App/AppDelegate.swift');
  const start = '// Override point for customization after application launch.';
  const code = readFileSync(file, 'utf8');
  if (!code.includes(start)) throw new Error(`${file} doesn't contain "${start}"`);
  const exclusion = [
    'if var data = FileManager.default.urls(for: .libraryDirectory, in: .userDomainMask).first {',
    '            var values = URLResourceValues()',
    '            values.isExcludedFromBackup = true',
    '            try? data.setResourceValues(values)',
    '        }',
  ];
  await writeFile(file, code.replace(start, exclusion.join('\n')));
}

/** Creates the Android or iOS project. `folder` must contain a build of the app. Returns the project's folder. */
export async function makePhoneProject(platform: PhonePlatform, folder = root): Promise<string> {
  const project = join(folder, platform);
  const step = async (command: string, args: string[], env?: NodeJS.ProcessEnv) => {
    const { ok, output } = await run(command, args, env, folder);
    if (!ok) throw new Error(output);
  };
  rmSync(project, { recursive: true, force: true });
  // For iOS, the first `sync` (part of `add`) fails because it expects another package manager. The second one works.
  const added = await run('cap', ['add', platform, ...(platform === 'ios' ? ['--packagemanager', 'SPM'] : [])], {}, folder);
  if (!existsSync(project)) throw new Error(added.output);
  await step('cap', ['sync', platform]);
  const places = ['--android-project', 'android', '--ios-project', 'ios/App'];
  const settings = ['run', join(root, 'tools/phone.yaml'), '-y', `--${platform}`, ...places];
  await step('trapeze', settings, { LABEL_HOST: await labelHost() });
  if (platform === 'ios') await keepOutOfBackups(project);
  await drawPictures(join(project, pictures[platform]));
  return project;
}
