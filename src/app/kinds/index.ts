import { acoustoOptic } from './acousto-optic';
import { DeviceKind, KindMessages } from './device-kind';
import { earlyWarning } from './early-warning';
import { electricalFire } from './electrical-fire';
import { fireAlarm } from './fire-alarm';
import { fireEye } from './fire-eye';
import { hydrant } from './hydrant';
import { immersion } from './immersion';
import { smoke } from './smoke';
import { waterGauge } from './water-gauge';

/** Every kind of monitored device. */
export const deviceKinds: readonly DeviceKind[] = [
  waterGauge,
  immersion,
  hydrant,
  smoke,
  acoustoOptic,
  fireAlarm,
  earlyWarning,
  fireEye,
  electricalFire,
];

export const kindMessages: readonly KindMessages[] = deviceKinds.flatMap(({ messages }) => messages ?? []);
