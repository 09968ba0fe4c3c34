import { acoustoOptic } from './acousto-optic';
import { DeviceKind, MonitoredKind } from './device-kind';
import { earlyWarning } from './early-warning';
import { electricalFire } from './electrical-fire';
import { fireAlarm } from './fire-alarm';
import { fireEye } from './fire-eye';
import { hydrant } from './hydrant';
import { immersion } from './immersion';
import { smoke } from './smoke';
import { waterGauge } from './water-gauge';

/** Every kind of monitored device, in the order of the home page. */
export const kinds = {
  waterGauge,
  immersion,
  fireAlarm,
  earlyWarning,
  hydrant,
  smoke,
  acoustoOptic,
  fireEye,
  electricalFire,
};

export type KindName = keyof typeof kinds;

/** Names of the kinds that have screens for binding and editing devices. */
export type MonitoredName = {
  [Name in KindName]: (typeof kinds)[Name] extends MonitoredKind ? Name : never;
}[KindName];

export const deviceKinds: readonly DeviceKind[] = Object.values(kinds);
