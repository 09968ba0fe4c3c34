import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.qorvane.app',
  appName: 'Qorvane',
  webDir: 'dist/app',
  zoomEnabled: true,
  // The app's own page comes from an https address, which may otherwise open no plain web socket.
  android: { allowMixedContent: true },
};

export default config;
