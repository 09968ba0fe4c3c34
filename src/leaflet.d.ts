/** Leaflet's type declarations don't cover its ES module file. */
declare module 'leaflet/dist/leaflet-src.esm.js' {
  export * from 'leaflet';
}
