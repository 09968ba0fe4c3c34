import type { Routes } from '../routes';
import { address } from './address';
import { checkRecord } from './check-record';
import { device } from './device';
import { home } from './home';
import { iot } from './iot';
import { exceptionTypes } from './iot/handling';
import { label, oldLabel } from './label';
import { message } from './message';
import { plan } from './plan';
import { project } from './project';
import { publishedTask } from './published-task';
import { registry } from './registry';
import { repair } from './repair';
import { report } from './report';
import { system } from './system';
import { task } from './task';
import { taskSummary } from './task-summary';

/** Routes of each service, by the first part of the path. */
export const services: Record<string, Routes[]> = {
  system: [system, address],
  project: [project, home],
  device: [registry, device, exceptionTypes],
  task: [task, taskSummary, publishedTask, checkRecord, plan],
  fault: [repair],
  iot,
  report: [report],
  message: [message],
  other: [label],
  mt: [oldLabel],
};
