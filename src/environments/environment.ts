import type { CoordinateSystem } from '../app/services/coordinates';

interface Environment {
  /** System: sign-in, token renewal, users, cloud information, versions, uploads. */
  baseUrl1: string;
  /** Projects, buildings, floors, permissions, home data. */
  baseUrl2: string;
  /** Check points, devices, device and fault types, scanned codes. */
  baseUrl3: string;
  /** Tasks and check records. */
  baseUrl4: string;
  /** Fault repair. */
  baseUrl5: string;
  /** IoT devices and their events. */
  baseUrl6: string;
  /** Reports: duty records, daily fire report. */
  baseUrl7: string;
  /** Messages and page views. */
  baseUrl8: string;
  /** Certification labels. */
  baseUrl99: string;
  /** Web socket URL for live updates. */
  baseUrl7100: string;
  /** Website that shows shared monthly reports. */
  reportWebUrl: string;
  /** Weather for the daily report. */
  weatherUrl: string;
  /** URL of the street map's tiles, with {z}, {x} and {y}. */
  mapTiles: string;
  /** Coordinate system in which the tiles are drawn. */
  mapSystem: CoordinateSystem;
  /** Copyright notice on the map; may contain a link. */
  mapCredit: string;
  version: string;
  appStoreUrl: string;
  appAndroidUrl: string;
  /** Texts that identify the URL of a certification label, including former hosts. */
  certificationMarkers: string[];
  /** `makerWebsite` and `makerPhone` belong to the maker of the wireless terminals. */
  makerWebsite: string;
  makerPhone: string;
}

export type BaseUrl =
  'baseUrl1' | 'baseUrl2' | 'baseUrl3' | 'baseUrl4' | 'baseUrl5' | 'baseUrl6' | 'baseUrl7' | 'baseUrl8' | 'baseUrl99';

const defaults: Environment = {
  baseUrl1: 'http://localhost:8100/system',
  baseUrl2: 'http://localhost:8100/project',
  baseUrl3: 'http://localhost:8100/device',
  baseUrl4: 'http://localhost:8100/task',
  baseUrl5: 'http://localhost:8100/fault',
  baseUrl6: 'http://localhost:8100/iot',
  baseUrl7: 'http://localhost:8100/report',
  baseUrl8: 'http://localhost:8100/message',
  baseUrl99: 'http://localhost:8100/other',
  baseUrl7100: 'ws://localhost:8100',
  reportWebUrl: 'https://report.example.com',
  weatherUrl: 'http://localhost:8100/report/weather',
  mapTiles: 'http://localhost:8100/tiles/{z}/{x}/{y}.svg',
  mapSystem: 'gcj02',
  mapCredit: '示意地图',
  version: '5.2.0',
  appStoreUrl: 'apps.apple.com/app/qorvane',
  appAndroidUrl: 'https://example.com/qorvane.apk',
  certificationMarkers: ['http://192.0.2.10', 'label.certification.example', 'www.certification.example'],
  makerWebsite: 'https://terminals.example.com/',
  makerPhone: '400-800-1190',
};

declare global {
  interface Window {
    qorvane?: Partial<Environment>;
  }
}

export const environment: Environment = { ...defaults, ...window.qorvane };
