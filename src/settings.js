// Overrides for the settings in `src/environments/environment.ts`. This file can be changed after the build.
window.qorvane = {};
