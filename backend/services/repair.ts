/*
 * Serves the endpoints for fault repair orders: reporting faults, listing and reading orders, and
 * moving an order from one state to the next. The moves are data: each entry of `actions` holds
 * the state an order must be in, the state it goes to, the fields the request needs and the text
 * for the progress log. An update has its fields checked through `fieldsOfAction`, then the rights
 * through `isAllowed`, then the state, and only then does `applyAction` write. The list and the
 * progress view share `describeOrder`, which joins an order with its check point and device before
 * `pick` selects the fields to send.
 */
import { inRows, includesText, needs, page, pick, type Call, type Paging, type Reply, type Routes } from '../routes';
import {
  notifyRecipients,
  isSeenBy,
  mayManage,
  report,
  state,
  step,
  type Repair,
  type RepairOrder,
  type RepairStep,
} from '../site/repairs';
import type { Site } from '../site/site';
import { timeText } from '../site/time';

interface ListQuery extends Paging {
  /** 1 open orders, 2 finished orders. */
  optionState: number;
  /**
   * Asks for the orders of everybody in the project. `findOrders` honours it only for users who
   * may manage repairs there; others still get just the orders that `isSeenBy` allows.
   */
  permissionAll: boolean;
  /**
   * States to keep, in addition to the split by `optionState`. Empty or missing means no further
   * restriction.
   */
  screenCondition?: number[];
  buildingId?: number;
  buildingFloorId?: number;
  deviceName?: string;
  deviceQrNo?: string;
  checkPointName?: string;
  checkPointQrNo?: string;
  /**
   * `startDate` and `endDate` are compared as text with the first ten characters of `createTime`,
   * and both days are included.
   */
  startDate?: string;
  endDate?: string;
}

interface FoundFault {
  deviceId: number;
  deviceCount: number;
  faultLocation: string;
  faultDescription: string;
  /**
   * One string that can hold several addresses, separated by semicolons.
   */
  imageUrl: string;
}

interface FaultReport {
  checkPointId: number;
  faultRepairRecordList: FoundFault[];
}

/** An action on a repair order, which `buttonType` selects. */
interface Order extends Partial<Repair> {
  buttonType: number;
  /**
   * Used only if `ids` is missing; when both are sent, `ids` wins.
   */
  id?: number;
  ids?: number[];
  auditOpinion?: string;
  afterImageUrl?: string;
  repairUser?: string;
  repairUserId?: number[];
  examineUser?: string;
  examineUserId?: number[];
  startHandlingTime?: string;
  endHandlingTime?: string;
  workOrderDescription?: string;
}

interface Action {
  /**
   * An order in another state than this is left as it is.
   */
  from: number;
  to: number;
  title: string;
  /** The fields that the request must have. */
  fields: string;
  /**
   * Lines for the progress log. Undefined entries are allowed, because `applyAction` drops them.
   */
  describe: (order: Order) => (string | undefined)[];
  /** Changes to the repair order, except for its status. */
  change?: (order: Order) => Partial<RepairOrder>;
}

/**
 * A missing or empty text gives undefined instead of a bare label, so the log gets no empty
 * entries.
 */
const line = (name: string, text?: string) => (text ? `${name}：${text}` : undefined);
/**
 * Without a start there is no line, even if an end is given. A start without an end shows `不限` in
 * place of the end.
 */
const period = ({ startHandlingTime: start, endHandlingTime: end }: Order) =>
  line('处理时间', start && `${start} 至 ${end || '不限'}`);

/**
 * Field lists are names separated by spaces, so they can be joined in template strings.
 */
const reviewFields = 'runSystem excludeFault auditOpinion workOrderStatus';
const appointmentFields = 'repairUser repairUserIds repairUserId startHandlingTime endHandlingTime workOrderStatus';
const repairFields = 'buttonType workOrderStatus maintenanceMethod securityMeasures maintenanceResult afterImageUrl';

/**
 * Keyed by `buttonType`. The usual path is 3 (open to in repair), 4 (to in review) and 2 (to
 * done). 5 sends an order from review back to repair, and 1 closes an open order without a repair.
 */
const actions: Record<number, Action> = {
  1: {
    from: state.open,
    to: state.closed,
    title: '不予处理',
    fields: 'workOrderStatus auditOpinion',
    describe: (order) => [line('审核意见', order.auditOpinion)],
  },
  2: {
    from: state.inReview,
    to: state.done,
    title: '审核通过',
    fields: reviewFields,
    describe: (order) => [line('审核意见', order.auditOpinion)],
  },
  3: {
    from: state.open,
    to: state.inRepair,
    title: '工单指派',
    fields: `${appointmentFields} isStopSystem stopSystemDate examineUser examineUsers examineUserId workOrderDescription`,
    describe: (order) => [
      line('维修人', order.repairUser),
      line('审核人', order.examineUser),
      period(order),
      line('任务描述', order.workOrderDescription),
    ],
    // Replaces both groups of people. A missing list is stored as an empty one, not as undefined.
    change: ({ repairUserId = [], examineUserId = [] }) => ({ repairerIds: repairUserId, reviewerIds: examineUserId }),
  },
  4: {
    from: state.inRepair,
    to: state.inReview,
    title: '维修完成',
    fields: repairFields,
    describe: (order) => [
      line('维修方法', order.maintenanceMethod),
      line('安全保护措施', order.securityMeasures),
      line('故障维修描述', order.maintenanceResult),
    ],
    change: writtenRepair,
  },
  5: {
    from: state.inReview,
    to: state.inRepair,
    title: '审核驳回',
    fields: `${reviewFields} ${appointmentFields}`,
    describe: (order) => [line('审核意见', order.auditOpinion), line('执行人员', order.repairUser), period(order)],
    // Replaces only the repairers, so the reviewers chosen at the assignment stay in charge.
    change: ({ repairUserId = [] }) => ({ repairerIds: repairUserId }),
  },
};

/**
 * `filter(Boolean)` removes empty pieces: `a;b;` gives `a` and `b`, and an empty text gives an
 * empty list, where `split` alone would give one empty address.
 */
const addresses = (text = '') => text.split(';').filter(Boolean);

/**
 * Shared by action 4 and `updateFaultRepair`, so both store a repair in the same shape. The values
 * replace the earlier ones as a whole: a missing `afterImageUrl` leaves an empty list of pictures.
 */
function writtenRepair({ maintenanceMethod, securityMeasures, maintenanceResult, afterImageUrl }: Order): Partial<RepairOrder> {
  return {
    repair: { maintenanceMethod, securityMeasures, maintenanceResult },
    afterImageUrls: addresses(afterImageUrl),
  };
}

const listedFields = `id workOrderNumber workOrderStatus checkPointName checkPointQrNo buildingName floorName deviceLocation deviceName
  deviceQrNo deviceImgUrl faultLocation`;
/**
 * `faultHandlerNum` is not stored with the order; `findFaultProgress` adds it.
 */
const detailFields = `${listedFields} deviceCount faultDescription imageUrls afterImageUrls increaseExplain faultHandlerNum`;

/**
 * If the check point or the device no longer exists, its fields are undefined, but the order is
 * still described.
 */
function describeOrder(site: Site, order: RepairOrder) {
  const point = site.checkPoints.get(order.checkPointId);
  const device = site.devices.get(order.deviceId);
  const place = point && site.placeOf(point);
  return {
    ...order,
    checkPointName: place?.pointName,
    checkPointQrNo: place?.pointQrNo,
    buildingName: place?.buildingName,
    floorName: place?.floorName,
    deviceLocation: place?.pointLocation,
    deviceName: device?.deviceName,
    deviceQrNo: device?.qrNo,
    deviceImgUrl: device?.imgUrl,
  };
}

/**
 * Filters in two rounds: rights, dates and place are tested on the stored order, while the texts
 * can only be tested after `describeOrder` has added the names. An order whose check point no
 * longer exists drops out in the place filter, even if no building was asked for. The result is
 * sorted latest first, with the higher ID first when times are equal.
 */
function findOrders({ site, user, projectId, body }: Call<ListQuery>) {
  // The defaults stand for open ends: every text is at least the empty one, and a date such as
  // `2024-05-01` sorts before `9999`.
  const { buildingId, buildingFloorId, startDate = '', endDate = '9999' } = body;
  return site.repairOrders
    .where({ projectId })
    .filter((order) => (body.permissionAll && mayManage(site, user.id, projectId)) || isSeenBy(site, order, user.id))
    .filter(({ createTime }) => createTime.slice(0, 10) >= startDate && createTime.slice(0, 10) <= endDate)
    .filter(({ checkPointId }) => site.checkPoints.where({ id: checkPointId, buildingId, buildingFloorId }).length)
    .map((order) => describeOrder(site, order))
    .filter(
      (order) =>
        includesText(order.deviceName, body.deviceName) &&
        includesText(order.deviceQrNo, body.deviceQrNo) &&
        includesText(order.checkPointName, body.checkPointName) &&
        includesText(order.checkPointQrNo, body.checkPointQrNo),
    )
    .sort((one, other) => other.createTime.localeCompare(one.createTime) || other.id - one.id);
}

/** Repair managers may do everything. Repairers may only complete repairs. */
function isAllowed({ site, user, projectId, body }: Call<Order>, { repairerIds }: RepairOrder): boolean {
  // 4 is the completion of a repair in `actions`. The repairers are those of the stored order, not
  // the `repairUserId` of the request.
  return mayManage(site, user.id, projectId) || (body.buttonType === 4 && repairerIds.includes(user.id));
}

/**
 * Writes without testing `from` or the rights, so the caller must have done both.
 */
function applyAction({ site, user, body }: Call<Order>, order: RepairOrder): void {
  const { to, title, describe, change } = actions[body.buttonType];
  const lines = describe(body).filter((text) => text !== undefined);
  const done: RepairStep = step(site, title, timeText(), user.id, ...lines);
  // The status comes after the spread, so nothing from `change` can override it. The new step goes
  // in front, which keeps `steps` latest first.
  const changed = site.repairOrders.change(order.id, { ...change?.(body), workOrderStatus: to, steps: [done, ...order.steps] });
  // Gets the result of the change, so that the notice is based on the new status and people.
  notifyRecipients(site, changed!);
}

/**
 * Built for each request, because the needed fields depend on the action. `?.` keeps an unknown
 * `buttonType` from throwing here; the text `undefined` then stands in the list as a field name.
 */
const fieldsOfAction = ({ ids, buttonType }: Order) => `${ids ? 'ids' : 'id'} buttonType ${actions[buttonType]?.fields}`;

const reportedDevice = `deviceName deviceQrNo deviceId deviceImageUrl deviceCount faultLocation faultDescription imageUrl fromType
  workOrderStatus deviceTypeId projectId buildingId buildingFloorId`;
const reportFields = `projectId buildingName floorName buildingId buildingFloorId checkPointId checkPointName checkPointQrNo
  deviceLocation ${inRows('faultRepairRecordList', reportedDevice)}`;

export const repair: Routes = {
  '/faultRepairRecord/findFaultRepairRecordList': (call: Call<ListQuery>) => {
    const { optionState, screenCondition } = call.body;
    const found = findOrders(call);
    // Goes through all states, so a state without orders is still reported, with a count of 0.
    const states = Object.values(state);
    // `>=` binds tighter than `===`, so the first condition reads: being finished must equal
    // finished orders being wanted. It depends on the numbers in `state`, where `done` and
    // everything above it count as finished.
    const rows = found.filter(
      ({ workOrderStatus }) =>
        workOrderStatus >= state.done === (optionState === 2) &&
        (!screenCondition?.length || screenCondition.includes(workOrderStatus)),
    );
    // Counts in `found`, not in `rows`: the totals follow the search and the dates, but do not
    // change with `optionState` or `screenCondition`.
    const count = (workOrderStatus: number) => found.filter((order) => order.workOrderStatus === workOrderStatus).length;
    return {
      object: {
        listObj: page(rows, call.body).map((order) => pick(order, listedFields)),
        totalCount: rows.length,
        repairRecords: states.map((workOrderStatus) => ({ workOrderStatus, totalCount: count(workOrderStatus) })),
      },
    };
  },

  '/faultRepairRecord/saveFaultRepairRecord': needs(reportFields, ({ site, user, projectId, body }: Call<FaultReport>) => {
    const { checkPointId, faultRepairRecordList } = body;
    // Tested before the loop, so a report for an unknown check point stores none of its faults.
    if (!site.checkPoints.get(checkPointId)) return { status: 500, msg: '巡查点不存在或已被删除' };
    // Each fault is reported separately, with the same check point and reporter.
    for (const { deviceId, deviceCount, faultLocation, faultDescription, imageUrl } of faultRepairRecordList) {
      report(site, {
        projectId,
        checkPointId: Number(checkPointId),
        deviceId,
        deviceCount,
        faultLocation,
        faultDescription,
        imageUrls: addresses(imageUrl),
        increaseExplain: '',
        reporterId: user.id,
        createTime: timeText(),
      });
    }
    return {};
  }),

  '/faultRepairRecord/findFaultProgress': ({ site, user, projectId, body }: Call<{ id: number; permissionAll: boolean }>) => {
    const order = site.repairOrders.get(body.id);
    // Covers two cases at once: for an unknown ID the left side is undefined, and for an order of
    // another project it differs.
    if (order?.projectId !== projectId) return { status: 500, msg: '工单不存在' };
    // 1 if the user is one of the repairers, otherwise 0.
    const faultHandlerNum = Number(order.repairerIds.includes(user.id));
    const faultRepairRecord = pick({ ...describeOrder(site, order), faultHandlerNum }, detailFields);
    return { object: { faultRepairRecord, repairProgressList: order.steps } };
  },

  /** Skips orders whose status was changed by someone else. */
  '/faultRepairRecord/updateFaultProgress': needs(fieldsOfAction, (call: Call<Order>): Reply => {
    const { site, body } = call;
    // A single order becomes a list of one, so both kinds of request take the same path.
    const ids = body.ids ?? [body.id];
    // Unknown IDs drop out here but still count in `ids.length`, so the closing message includes
    // them among the orders not handled.
    const orders = ids.map((id) => site.repairOrders.get(id)).filter((order) => order !== undefined);
    // Rights are all or nothing: one order without permission refuses the whole request before
    // anything is written. The state is tested per order instead, so the others still go through.
    if (!orders.every((order) => isAllowed(call, order))) return { status: 500, msg: '没有权限处理该工单' };
    const ready = orders.filter(({ workOrderStatus }) => workOrderStatus === actions[body.buttonType].from);
    for (const order of ready) applyAction(call, order);
    if (!ready.length) return { status: 500, msg: '工单状态已变化' };
    // With 5 IDs of which 3 were ready, the message speaks of 2 orders; if all were ready, there
    // is no message.
    return ready.length < ids.length ? { msg: `${ids.length - ready.length}个工单状态已变化，未处理` } : {};
  }),

  '/faultRepairRecord/updateFaultRepair': needs(`id ${repairFields}`, (call: Call<Order>) => {
    const order = call.site.repairOrders.get(call.body.id);
    // The written repair can be edited only while the order is in repair. Status and steps stay as
    // they are, and nobody is notified.
    if (order?.workOrderStatus !== state.inRepair) return { status: 500, msg: '工单状态已变化' };
    call.site.repairOrders.change(order.id, writtenRepair(call.body));
    return {};
  }),

  '/faultRepairRecord/findFaultRepairRecord': ({ site, body }: Call<{ id: number }>) => {
    const order = site.repairOrders.get(body.id);
    return order ? { obj: { ...order.repair, afterImageUrls: order.afterImageUrls } } : { status: 500, msg: '工单不存在' };
  },
};
