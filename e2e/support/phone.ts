import type { BrowserContextOptions, LaunchOptions, Page } from '@playwright/test';
import { findChromium } from '../../tools/install.mjs';

const args = ['--disable-quic', '--disable-sync', '--disable-component-update', '--disable-background-networking'];

export const launchOptions: LaunchOptions = { executablePath: findChromium(), args };

const camera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];

/** A browser with a simulated camera that shows a video, by default Chromium's test picture. */
export const withCamera = (film?: string): LaunchOptions => ({
  ...launchOptions,
  args: [...args, ...camera, ...(film ? [`--use-file-for-fake-video-capture=${film}`] : [])],
});

export const phone: BrowserContextOptions = {
  viewport: { width: 375, height: 812 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
};

type Listener = (tag: { url: string }) => void;
type PhoneWindow = Window & { qorvanePhone?: object; tagListener?: Listener; openNotice?: () => void };

/** Simulates an NFC reader and a launch URL. Must be called before the app is opened. */
export async function standInPhone(page: Page, launchAddress?: string) {
  await page.addInitScript((address) => {
    const phoneWindow = window as PhoneWindow;
    phoneWindow.qorvanePhone = {
      ...phoneWindow.qorvanePhone,
      launchAddress: address,
      nfc: {
        async addListener(_event: string, listener: Listener) {
          phoneWindow.tagListener = listener;
          return {
            remove() {
              return undefined;
            },
          };
        },
      },
    };
  }, launchAddress);
}

/** Simulates reading an NFC tag with this URL. */
export async function holdTag(page: Page, url: string) {
  await page.waitForFunction(() => (window as PhoneWindow).tagListener);
  await page.evaluate((address) => (window as PhoneWindow).tagListener?.({ url: address }), url);
}

/** Simulates a push service. Returns a function that taps a notification. Must be called before the app is opened. */
export async function standInPush(page: Page) {
  await page.addInitScript(() => {
    const phoneWindow = window as PhoneWindow;
    const addListener = async (name: string, listener: () => void) => {
      if (name === 'opened') phoneWindow.openNotice = listener;
      return { remove: () => undefined };
    };
    phoneWindow.qorvanePhone = { ...phoneWindow.qorvanePhone, kind: 'android', push: { addListener } };
  });
  return async () => {
    await page.waitForFunction(() => (window as PhoneWindow).openNotice);
    await page.evaluate(() => (window as PhoneWindow).openNotice?.());
  };
}
