/*
 * Creates an Android and an iOS project with `makePhoneProject` and checks the files it produces.
 * Each test works in its own temporary folder, which holds a minimal page instead of a real build
 * and is deleted afterwards, so the checkout's own phone projects stay untouched.
 */
import assert from 'node:assert/strict';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test, type TestContext } from 'node:test';
import sharp from 'sharp';
import { makePhoneProject } from './phone-project';
import { root } from './processes';

function folderWithBuild(context: TestContext): string {
  const folder = mkdtempSync(join(tmpdir(), 'phone-'));
  context.after(() => rmSync(folder, { recursive: true }));
  for (const file of ['package.json', 'capacitor.config.ts']) cpSync(join(root, file), join(folder, file));
  // Removing the folder later deletes only this link, not the packages behind it.
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  mkdirSync(join(folder, 'dist/app'), { recursive: true });
  writeFileSync(join(folder, 'dist/app/index.html'), '<html><head></head></html>');
  return folder;
}

test('the Android project contains the permissions, links, settings and icon of the app', async (context) => {
  const folder = folderWithBuild(context);
  const main = join(await makePhoneProject('android', folder), 'app/src/main');
  const manifest = readFileSync(join(main, 'AndroidManifest.xml'), 'utf8');
  for (const part of [
    /uses-permission android:name="android.permission.CAMERA"/,
    /uses-permission android:name="android.permission.ACCESS_FINE_LOCATION"/,
    /android:allowBackup="false"/,
    /android:usesCleartextTraffic="true"/,
    /android.intent.action.VIEW[\s\S]+android:host="localhost"[\s\S]+qrcode/,
  ]) {
    // `[\s\S]+` also spans line breaks, so the host and `qrcode` may be on later lines, but must
    // follow the action in this order.
    assert.match(manifest, part);
  }
  const config = JSON.parse(readFileSync(join(main, 'assets/capacitor.config.json'), 'utf8')) as object;
  // Accepts any other settings, but `android` must contain exactly this one.
  assert.deepEqual(config, { ...config, android: { allowMixedContent: true } });
  // Shrinking an icon to one pixel yields roughly its average colour, which can be compared
  // despite different sizes.
  const icon = await sharp(join(main, 'res/mipmap-xxxhdpi/ic_launcher.png')).resize(1, 1).removeAlpha().raw().toBuffer();
  const ours = await sharp(join(root, 'resources/icon.png')).resize(1, 1).removeAlpha().raw().toBuffer();
  // Red, green and blue may each differ by up to 11: 100 and 111 match, 100 and 112 don't.
  assert.ok(icon.every((value, index) => Math.abs(value - ours[index]) < 12));
});

test('the iOS project contains the permissions, links and settings of the app', async (context) => {
  const app = join(await makePhoneProject('ios', folderWithBuild(context)), 'App/App');
  const read = (file: string) => readFileSync(join(app, file), 'utf8');
  for (const use of ['Camera', 'LocationWhenInUse', 'PhotoLibrary', 'PhotoLibraryAdd']) {
    // The explanation must also start with our Chinese wording, so a key with another text fails.
    assert.match(read('Info.plist'), new RegExp(`NS${use}UsageDescription</key>\\s*<string>用于`));
  }
  assert.match(read('App.entitlements'), /applinks:localhost/);
  assert.match(read('AppDelegate.swift'), /isExcludedFromBackup = true/);
});
