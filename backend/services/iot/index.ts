/*
 * Gathers the route tables of the individual services into the single list `iot`; a table that is
 * imported but not listed below contributes no routes through it.
 */
import type { Routes } from '../../routes';
import { earlyWarning } from './early-warning';
import { electrical } from './electrical';
import { fireAlarm } from './fire-alarm';
import { fireEye } from './fire-eye';
import { handling } from './handling';
import { hydrantMap } from './hydrant-map';
import { linkage } from './linkage';
import { smoke } from './smoke';
import { water } from './water';
import { waterRecords } from './water-records';

export const iot: Routes[] = [
  water,
  waterRecords,
  hydrantMap,
  smoke,
  electrical,
  linkage,
  fireAlarm,
  earlyWarning,
  fireEye,
  handling,
];
