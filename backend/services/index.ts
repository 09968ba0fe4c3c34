import type { Routes } from '../routes';
import { message } from './message';
import { project } from './project';
import { system } from './system';

/** The services, by the first part of their paths. Several files can make up one service. */
export const services: Record<string, Routes[]> = {
  system: [system],
  project: [project],
  device: [],
  task: [],
  fault: [],
  iot: [],
  report: [],
  message: [message],
  other: [],
};
