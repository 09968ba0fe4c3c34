/*
 * Builds one list of features from the local entries and the `app` entry of each device kind,
 * sorted by id. The sorting happens once, when the module loads, and the derived list of offered
 * ids keeps that order. The lookups search the full list, so they also find features that the
 * grids hide. Hiding a feature therefore removes it from the offered ids, but a stored id still
 * leads to its entry.
 */
import { deviceKinds } from '@app/kinds';

export interface AppCatalogueEntry {
  /**
   * Must be unique across the local entries and the device kinds, because a lookup returns the
   * first match. It also decides the position in the sorted list.
   */
  id: number;
  text: string;
  /** Empty if the feature does not exist. Then a blank page opens. */
  href: string;
  /**
   * Tells apart entries that open the same screen. The number doesn't follow the id: entry 3 has
   * `taskType` 1, and entry 2 has `taskType` 2.
   */
  query?: { taskType: number };
  /** The area of the screens whose page views are counted for this feature. */
  name?: string;
  /**
   * Neither `isOffered` nor `offeredApps` looks at this, so an entry with a permission is still
   * among the offered ids.
   */
  permission?: string;
  /**
   * Either picture can be missing: entry 0 has only `img`, and entry 26 has only `svg`.
   */
  svg?: string;
  img?: string;
}

// prettier-ignore
const otherFeatures: readonly AppCatalogueEntry[] = [
  { id: 0, text: 'CCCF查询', href: '/scan-cccf', name: 'cccf', img: 'assets/img/solveMethod/cccf_icon.png' },
  { id: 1, text: '巡查', href: '/task-list', query: { taskType: 0 }, name: 'task', svg: 'assets/svg/homebar/check.svg', img: 'assets/img/solveMethod/inspect_icon.png' },
  { id: 2, text: '保养', href: '/task-list', query: { taskType: 2 }, name: 'task', svg: 'assets/svg/homebar/maintain.svg', img: 'assets/img/solveMethod/maintenance_icon.png' },
  { id: 3, text: '检查', href: '/task-list', query: { taskType: 1 }, name: 'task', svg: 'assets/svg/homebar/testing.svg', img: 'assets/img/solveMethod/detection_icon.png' },
  { id: 5, text: '火眼警报', href: '', svg: 'assets/svg/homebar/eye-of-fire.svg', img: 'assets/img/solveMethod/fireAlarm_icon.png' },
  { id: 7, text: '可燃气', href: '', svg: 'assets/svg/homebar/gas.svg', img: 'assets/img/messages/gas.png' },
  { id: 12, text: '设备登记', href: '', img: 'assets/img/solveMethod/scan_icon.png' },
  { id: 13, text: '设备管理', href: '/summary', name: 'device', svg: 'assets/svg/homebar/device.svg', img: 'assets/img/solveMethod/device.png' },
  { id: 14, text: '维保记录', href: '/inspection', name: 'inspection', svg: 'assets/svg/homebar/record.svg', img: 'assets/img/solveMethod/checklist_icon.png' },
  { id: 15, text: '故障报修', href: '/fault-repair', name: 'fault', svg: 'assets/svg/homebar/fault.svg', img: 'assets/img/solveMethod/repair.png' },
  { id: 16, text: '值班记录', href: '/failure-report', name: 'onduty', svg: 'assets/svg/homebar/be-on-duty.svg', img: 'assets/img/solveMethod/repair.png' },
  { id: 17, text: '离线巡检', href: '/offline-list', name: 'offline-task', svg: 'assets/svg/homebar/offline.svg', img: 'assets/img/solveMethod/offline_icon.png' },
  { id: 18, text: '审核', href: '', img: 'assets/img/solveMethod/audit_icon.png' },
  { id: 19, text: '报表', href: '', img: 'assets/img/solveMethod/report_icon.png' },
  { id: 21, text: '月度工单', href: '/work-statistics', name: 'month-task', svg: 'assets/svg/homebar/work_order.svg', img: 'assets/img/solveMethod/work_order.png' },
  { id: 22, text: '平面图', href: '/plan', name: 'plan', img: 'assets/img/solveMethod/plan.png' },
  { id: 23, text: '消防维保日报', href: '/fire-daily', name: 'fire-daily', svg: 'assets/svg/homebar/daily.svg', img: 'assets/img/solveMethod/maint_daily.png' },
  { id: 24, text: '扫码巡检', href: '/scan', name: 'scan', img: 'assets/img/solveMethod/scan.png' },
  { id: 25, text: 'NFC巡检', href: '', img: 'assets/img/solveMethod/nfc.png' },
  { id: 26, text: '更多', href: '/all-app', name: 'all-app', svg: 'assets/svg/homebar/more.svg' },
  { id: 27, text: '项目管理', href: '/setup-list', name: 'project-setup', svg: 'assets/svg/homebar/project-setup.svg' },
  { id: 29, text: '任务管理', href: '/publish-task-list', name: 'publish-task', permission: 'task_manage_view', svg: 'assets/svg/homebar/task.svg' },
];

/** All features that the home page and the app grids can open. The backend stores their ids. */
export const AppCatalogue: readonly AppCatalogueEntry[] = [...otherFeatures, ...deviceKinds.map(({ app }) => app)].sort(
  (one, other) => one.id - other.id,
);

/** Features that are not shown in the app grids. */
export const hiddenAppIds = [5, 7, 12, 18, 19, 25, 26, 24, 6];
/**
 * Checks only the hidden ids. An id without a catalogue entry also passes, so use `findApp` to
 * learn whether a feature exists.
 */
export const isOffered = (id: number): boolean => !hiddenAppIds.includes(id);
export const offeredApps: readonly number[] = AppCatalogue.map(({ id }) => id).filter(isOffered);

/**
 * Accepts ids as text too: '13' finds entry 13. Text that is not a number becomes NaN, which
 * equals no id, so the result is undefined.
 */
export const findApp = (id: number | string): AppCatalogueEntry | undefined =>
  AppCatalogue.find((entry) => entry.id === Number(id));
/**
 * Several entries can share an area, and the one with the lowest id wins. For 'task', entry 1
 * comes before 2 and 3.
 */
export const findAppByArea = (area: string): AppCatalogueEntry | undefined => AppCatalogue.find(({ name }) => name === area);
