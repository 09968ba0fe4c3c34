import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.qorvane.app',
  appName: 'Qorvane',
  webDir: 'dist/app',
};

export default config;
