import type { Routes } from '../routes';
import { checkRecord } from './check-record';
import { device } from './device';
import { home } from './home';
import { label, oldLabel } from './label';
import { message } from './message';
import { plan } from './plan';
import { project } from './project';
import { registry } from './registry';
import { system } from './system';
import { task } from './task';

/** The services, by the first part of their paths. Several files can make up one service. */
export const services: Record<string, Routes[]> = {
  system: [system],
  project: [project, home],
  device: [registry, device],
  task: [task, checkRecord, plan],
  fault: [],
  iot: [],
  report: [],
  message: [message],
  other: [label],
  mt: [oldLabel],
};
