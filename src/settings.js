// The addresses of one deployment. This file ships beside the app and can be changed without a new build.
window.qorvane = {};
