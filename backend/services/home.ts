/*
 * Builds the app's home page: the cards a user has chosen for a project, the figures on them, and
 * the background pictures. A request reads the stored choice, runs the card function for each
 * known ID and returns the figures in the chosen order. Card functions share one scope of site,
 * user and project; some count the user's own work, others the whole project. The choice row is
 * created on first access, so the save routes can change it at once.
 */
import { needs, pick, type Call, type Routes } from '../routes';
import { dutyTotal, faultsIn } from '../site/duty';
import { firstHomeModules, type AppChoice, type BackgroundMap } from '../site/home';
import type { FamilyName } from '../site/monitoring/families';
import { countDevices, countEvents } from '../site/monitoring/status';
import type { User } from '../site/people';
import { isSeenBy } from '../site/repairs';
import type { Site } from '../site/site';
import { status } from '../site/tasks';
import { dateText } from '../site/time';
import { countTasks } from './task-summary';
import { myTasks } from './task';

interface Scope {
  site: Site;
  user: User;
  projectId: number;
  /** Counts all repair orders, not only the user's own. */
  permissionAll?: boolean;
}

/**
 * Has to stand above `cards`, which reads it while the module loads. `devicesOf` and `eventsOf`
 * can follow below because function declarations are hoisted.
 */
const waterCounters = 'alarmEvent offLine faultEvent';

/** Figures of the cards on the home page, by app ID. */
const cards: Record<string, (scope: Scope) => object> = {
  1: (scope) => {
    const count = (taskStatus: number) => myTasks(scope, { taskType: 0, taskStatus }).length;
    return { executing: count(status.executing), toBeAudit: count(status.waiting) };
  },
  4: eventsOf('fire', 'fireSum faultSum monitorSum'),
  8: devicesOf('smoke', 'smokeNum offLine sensorFault'),
  9: devicesOf('hydrant', waterCounters),
  10: devicesOf('water-gauge', waterCounters),
  11: devicesOf('immersion', waterCounters),
  13: ({ site, projectId }) => {
    const total = site.devices.where({ projectId }).length;
    // The normal count is the rest, so both add up to the total: 2 faulty of 10 leave 8.
    const faulty = site.devices.where({ projectId, deviceStatus: 2 }).length;
    return { deviceTotalNum: total, deviceNormalNum: total - faulty, deviceExceptionNum: faulty };
  },
  14: ({ site, projectId }) => {
    // The first seven characters are year and month, which `checkTime` must begin with. A point
    // with an empty `checkTime` therefore drops out.
    const month = dateText().slice(0, 7);
    const tasks = site.tasks.where({ projectId, typeTask: 1 }).map(({ id }) => id);
    const checked = site.taskPoints.where({ taskId: tasks }).filter(({ checkTime }) => checkTime.startsWith(month));
    // Status 1 is what saving a check record sets if a device needs handling; the other checked
    // points count as normal.
    const faulty = checked.filter(({ taskCheckPointStatus }) => taskCheckPointStatus === 1).length;
    return { deviceCount: checked.length, normalDeviceCount: checked.length - faulty, faultDeviceCount: faulty };
  },
  15: ({ site, projectId, user, permissionAll }) => {
    // The filter precedes both counts, so without `permissionAll` they cover just the orders that
    // `isSeenBy` accepts for the user.
    const orders = site.repairOrders.where({ projectId }).filter((order) => permissionAll || isSeenBy(site, order, user.id));
    const count = (state: number) => orders.filter(({ workOrderStatus }) => workOrderStatus === state).length;
    return { toBeAssigned: count(1), audit: count(3) };
  },
  16: ({ site, projectId }) => {
    // Takes the last stored record. A project without one gets zeros, because the totals below
    // need a record.
    const latest = site.dutyRecords.where({ projectId }).at(-1);
    if (!latest) return { totalCount: 0, isolateCount: 0, faultCount: 0 };
    return { totalCount: dutyTotal(latest), isolateCount: latest.isolateCount, faultCount: faultsIn(latest) };
  },
  20: eventsOf('early', 'fireAlarm2Total fireAlarm1Total actionTotal alarmTotal faultTotal'),
  21: ({ site, projectId }) => {
    const month = dateText().slice(0, 7);
    // `faultCount` is taken out of the spread and returned under another name, so it does not
    // appear twice.
    const { faultCount, ...counts } = countTasks({ site, projectId }, month);
    return { ...counts, checkCompletedNumDesc: faultCount };
  },
  28: devicesOf('acousto', 'failDevice offLine'),
  29: ({ site, projectId }) => {
    const count = (taskStatus: number) => site.tasks.where({ projectId, typeTask: 0, taskStatus }).length;
    return { executing: count(status.executing), notStarted: count(status.notStarted) };
  },
  31: devicesOf('eye', 'flameCount smokeCount occlusionCount faultEventCount'),
};

/** Counts devices by the events that are active now. */
function devicesOf(family: FamilyName, counters: string): (scope: Scope) => object {
  return ({ site, projectId }) => pick(countDevices(site, projectId, family), counters);
}

/** Counts today's events. */
function eventsOf(family: FamilyName, counters: string): (scope: Scope) => object {
  return ({ site, projectId }) => {
    const today = dateText();
    const events = site.sensorEvents.where({ family, projectId }).filter(({ createTime }) => createTime.startsWith(today));
    return pick(countEvents(events, family), counters);
  };
}

/**
 * Returns the user's row for the project and adds one if there is none, so even a read can write.
 * Callers rely on the row's `id`.
 */
function choiceOf({ site, user, projectId }: Scope): AppChoice {
  const key = { userId: user.id, projectId };
  return site.appChoices.where(key)[0] ?? site.appChoices.add(key);
}

const pictures = 'img1 img2 img3 img4 img5 img6';

export const home: Routes = {
  '/project/findAppHomeUserProjectData': (call: Call<{ permissionAll?: boolean }>) => {
    const scope = { ...call, permissionAll: call.body.permissionAll };
    const { appHomeModule = firstHomeModules } = choiceOf(scope);
    // Unknown IDs are skipped here but stay in the returned `appHomeModule`: 1,7,15 gives figures
    // for 1 and 15. `hasOwn` also keeps inherited names such as toString from passing as cards.
    const chosen = appHomeModule.split(',').filter((id) => Object.hasOwn(cards, id));
    return { object: { appHomeModule, homeData: chosen.map((id) => ({ modelIndex: Number(id), ...cards[id](scope) })) } };
  },

  '/project/appModule/saveAppHomeUserProjectModule': needs('projectId moduleType', (call: Call<{ moduleType: string }>) => {
    call.site.appChoices.change(choiceOf(call).id, { appHomeModule: call.body.moduleType });
    return {};
  }),

  '/project/appModule/findByUserProjectAppModule': (call) => ({ obj: pick(choiceOf(call), 'appModuleType') }),

  '/project/appModule/saveUserProjectAppModule': needs('projectId appModuleType', (call: Call<{ appModuleType: string }>) => {
    call.site.appChoices.change(choiceOf(call).id, { appModuleType: call.body.appModuleType });
    return {};
  }),

  '/background/map/findBackgroundMap': ({ site, projectId }) => ({
    obj: pick(site.backgroundMaps.where({ projectId })[0] ?? {}, `id ${pictures}`),
  }),

  '/background/map/saveBackgroundMap': needs(
    `projectId setType ${pictures}`,
    ({ site, projectId, body }: Call<BackgroundMap>) => {
      const { id, img1, img2, img3, img4, img5, img6, setType } = body;
      const map = { img1, img2, img3, img4, img5, img6, setType };
      // An `id` means that the map exists and is changed; `projectId` is set just on adding.
      if (id) site.backgroundMaps.change(id, map);
      else site.backgroundMaps.add({ ...map, projectId });
      return {};
    },
  ),
};
