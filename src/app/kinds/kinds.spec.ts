/*
 * Checks, with one test per kind, that the addresses in its record lead to a route.
 */
import { appRoutes } from '@app/app.routes';
import { kinds } from '@app/kinds';
import { DeviceKind } from './device-kind';

describe('kinds of monitored devices', () => {
  it.each(Object.entries<DeviceKind>(kinds))('has a screen at every address that the record of %s names', (_name, kind) => {
    const { app, devices, events, handling } = kind;
    const named = [app.href, events.screen, `/${handling.page}`, ...Object.values(devices?.screens ?? {})];
    // Compares only the first segment, so a route `smoke-detail/:id` counts as `/smoke-detail`.
    const known = appRoutes.map(({ path = '' }) => `/${path.split('/')[0]}`);
    // Comparing with an empty list makes a failure print the unknown addresses.
    expect(named.filter((address) => !known.includes(address))).toEqual([]);
  });
});
