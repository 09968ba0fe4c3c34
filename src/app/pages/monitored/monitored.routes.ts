/*
 * Builds the routes of the bindable device kinds from two tables: the shared screens and, for each
 * kind, its data services and replacement screens. `screensOf` pairs the addresses of a kind with
 * loaders from `screenOf`, which fetch the page and the data service in parallel. The loaded route
 * provides that service under the common token `MonitoredDevices` or `AlarmEvents`, so one page
 * class can serve several kinds. Pages and services are imported when a loader runs, not when the
 * tables are built.
 */
import { Type } from '@angular/core';
import { Routes } from '@angular/router';
import type { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import type { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { MonitoredName, kinds } from '@app/kinds';
import { screens } from '@app/screen';

type Load<T> = () => Promise<Type<T>>;

/** The screens of every kind of device that can be bound in the app. */
const commonScreens = {
  list: () => import('./list.page').then((m) => m.MonitoredListPage),
  information: () => import('./information.page').then((m) => m.MonitoredInformationPage),
  detail: () => import('./detail.page').then((m) => m.MonitoredDetailPage),
  binding: () => import('./binding.page').then((m) => m.MonitoredBindingPage),
  editing: () => import('./editing.page').then((m) => m.MonitoredEditingPage),
  unbinding: () => import('./unbinding.page').then((m) => m.MonitoredUnbindingPage),
  records: () => import('./records.page').then((m) => m.MonitoredRecordsPage),
  events: () => import('./events.page').then((m) => m.MonitoredEventsPage),
};

type Screen = keyof typeof commonScreens;
/**
 * The addresses of these screens get `/:id` appended, so their routes match only if an id follows.
 */
const screensWithId: readonly Screen[] = ['detail', 'editing', 'records'];

interface KindScreens {
  devices: Load<MonitoredDevices>;
  events: Load<AlarmEvents>;
  /** Screens that replace those of `family`. */
  own?: Partial<Record<Screen, Load<unknown>>>;
}

/** The data services of each kind, and its own screens. */
const kindScreens: Record<MonitoredName, KindScreens> = {
  waterGauge: {
    devices: () => import('@app/components/devices/water-devices').then((m) => m.WaterGauges),
    events: () => import('@app/components/devices/alarm-events/water-events').then((m) => m.GaugeEvents),
  },
  immersion: {
    devices: () => import('@app/components/devices/water-devices').then((m) => m.ImmersionSensors),
    events: () => import('@app/components/devices/alarm-events/water-events').then((m) => m.ImmersionEvents),
  },
  smoke: {
    devices: () => import('@app/components/devices/smoke-detectors').then((m) => m.SmokeDetectors),
    events: () => import('@app/components/devices/alarm-events/smoke-events').then((m) => m.SmokeEvents),
  },
  hydrant: {
    devices: () => import('@app/components/devices/hydrants').then((m) => m.Hydrants),
    events: () => import('@app/components/devices/alarm-events/hydrant-events').then((m) => m.HydrantEvents),
    own: {
      list: () => import('../fire-hydrant/fire-hydrant-list/fire-hydrant-list.page').then((m) => m.FireHydrantListPage),
      binding: () => import('../fire-hydrant/fire-hydran-add/fire-hydran-add.page').then((m) => m.FireHydranAddPage),
      unbinding: () => import('../fire-hydrant/fire-hydran-delete/fire-hydran-delete.page').then((m) => m.FireHydranDeletePage),
    },
  },
  electricalFire: {
    devices: () => import('@app/components/devices/electrical-monitors').then((m) => m.ElectricalMonitors),
    events: () => import('@app/components/devices/alarm-events/electrical-events').then((m) => m.ElectricalEvents),
    own: {
      list: () => import('../electrical-fire/electrical-fire/electrical-fire.page').then((m) => m.ElectricalFirePage),
      information: () => import('../electrical-fire/edit-list/edit-list.page').then((m) => m.ElectricEditListPage),
      detail: () => import('../electrical-fire/device-details/device-details.page').then((m) => m.ElectricDeviceDetailsPage),
      binding: () => import('../electrical-fire/bind-device/bind-device.page').then((m) => m.BindDevicePage),
      unbinding: () => import('../electrical-fire/electrical-delete/electrical-delete.page').then((m) => m.ElectricalDeletePage),
      events: () => import('../electrical-fire/alarm-event/alarm-event.page').then((m) => m.ElectricalAlarmEventPage),
    },
  },
};

/** Returns a function that loads a screen together with the data service of its kind. */
export const screenOf = (kind: MonitoredName, screen: Screen) => async (): Promise<Routes> => {
  const { devices, events, own } = kindScreens[kind];
  // A kind's own page wins over the shared one: `hydrant` with `list` loads `FireHydrantListPage`,
  // but with `detail` it loads `MonitoredDetailPage`. The events screen is given `AlarmEvents`,
  // the other screens `MonitoredDevices`, so a replacement page can inject only the token of its
  // screen from here.
  const [component, provider] = await Promise.all([
    (own?.[screen] ?? commonScreens[screen])(),
    screen === 'events' ? eventsBy(events) : devicesBy(devices),
  ]);
  // The empty path adds no segment to the address that led to this loader. Providers on a route
  // get an injector of their own, which lets two kinds bind the same token to different services.
  return [{ path: '', component, providers: [provider] }];
};

/**
 * `useExisting` makes the token an alias of the kind's class, so no second instance is created for
 * the token.
 */
async function devicesBy(load: Load<MonitoredDevices>) {
  // The token has to be imported as a value here, because the `import type` at the top is erased
  // and leaves nothing to provide at run time.
  const [{ MonitoredDevices }, useExisting] = await Promise.all([import('@app/components/devices/monitored-devices'), load()]);
  return { provide: MonitoredDevices, useExisting };
}

async function eventsBy(load: Load<AlarmEvents>) {
  const [{ AlarmEvents }, useExisting] = await Promise.all([import('@app/components/devices/alarm-events/alarm-events'), load()]);
  return { provide: AlarmEvents, useExisting };
}

function screensOf(name: MonitoredName): Routes {
  const { app, devices, events } = kinds[name];
  // A kind keeps the address of its events apart from those of its device screens, so it is merged
  // in under the key that `commonScreens` uses.
  const addresses: Partial<Record<Screen, string>> = { ...devices.screens, events: events.screen };
  const entries = (Object.keys(commonScreens) as Screen[]).flatMap((screen) => {
    // Route paths have no leading slash: an address `/x-detail` becomes `x-detail`, and then
    // `x-detail/:id` for the detail screen.
    const address = addresses[screen]?.slice(1);
    // A screen without an address yields an empty array, which `flatMap` drops, so the kind gets
    // no route for it. The double brackets keep the pair of path and loader whole when one level
    // is flattened.
    return address ? [[screensWithId.includes(screen) ? `${address}/:id` : address, screenOf(name, screen)]] : [];
  });
  return screens(app.name, Object.fromEntries(entries));
}

/**
 * The type of `kindScreens` demands an entry for each `MonitoredName`, so the compiler reports a
 * new kind that is left out.
 */
export const monitoredRoutes = (Object.keys(kindScreens) as MonitoredName[]).flatMap(screensOf);
