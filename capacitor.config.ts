import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.qorvane.app',
  appName: 'Qorvane',
  webDir: 'dist/app',
  zoomEnabled: true,
  // The page is served over https, where the WebView blocks `ws:` connections without this setting.
  android: { allowMixedContent: true },
};

export default config;
