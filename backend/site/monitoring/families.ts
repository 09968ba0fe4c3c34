import type { EventKind, Family } from './family';
import { acousto } from './kinds/acousto';
import { early } from './kinds/early';
import { electrical } from './kinds/electrical';
import { eye } from './kinds/eye';
import { fire } from './kinds/fire';
import { smoke } from './kinds/smoke';
import { hydrant, immersion, waterGauge } from './kinds/water';

/** All kinds of monitored devices. The keys are also the names for `npm run event`. */
export const families = {
  'water-gauge': waterGauge,
  immersion,
  smoke,
  hydrant,
  electrical,
  acousto,
  fire,
  early,
  eye,
} satisfies Record<string, Family>;

export type FamilyName = keyof typeof families;
export const familyNames = Object.keys(families) as FamilyName[];

export const familyOf = (deviceType: number): FamilyName | undefined =>
  familyNames.find((name) => (families[name].deviceTypes as readonly number[]).includes(deviceType));

/** `faultEventType` is the number of the event type within its family, starting at 1. */
export const eventKind = (family: FamilyName, faultEventType: number): EventKind =>
  (families[family] as Family).events[faultEventType - 1];
