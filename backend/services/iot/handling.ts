/*
 * Builds the routes for handling events from a table of services instead of writing them out for
 * each one. Every service gets the same three routes: save a handling, list the handlings of an
 * event, and chart handled events by exception type. The table links each family to its service,
 * and `handlingRoutes` reads that link backwards to find the families a service may touch. A
 * separate route table lists the exception types whose IDs a submission must carry.
 */
import { pick, type Call, type Reply, type Routes } from '../../routes';
import { families, familyNames, type FamilyName } from '../../site/monitoring/families';
import type { SensorEvent } from '../../site/monitoring/records';
import { handle, handlingsOf } from '../../site/monitoring/reports';
import { notifyLive, findEvents, resultReply, type EventQuery } from './query';

/**
 * Everything is optional because the save route checks the contents itself and replies with a
 * message for what is missing.
 */
interface Submission {
  eventIds?: number[];
  deviceFaultTypeId?: number;
  description?: string;
  imgUrls?: string;
}

/** Names in the paths of a service that handles events, and the fields that only this service needs. */
type Service = [folder: string, name: string, ownFields: string];

/**
 * The three water families must share this very array: `handlingRoutes` finds them by comparing
 * references, so equal copies would split the service into separate families.
 */
const water: Service = ['/water/event/handle', 'Water', 'waterIds deviceType'];

/** The events of electrical-fire monitors are handled by other requests. */
const services: Record<Exclude<FamilyName, 'electrical'>, Service> = {
  'water-gauge': water,
  immersion: water,
  hydrant: water,
  smoke: ['/smoke/handle/event', 'Smoke', 'smokeDeviceIds'],
  fire: ['/fire/alarm/handle', 'FireAlarm', 'fireAlarmDeviceIds'],
  early: ['/vesa/event/handle', 'Vesa', 'vesaDeviceIds'],
  acousto: ['/linkage/event/handle', 'Linkage', 'linkageDeviceIds'],
  eye: ['/fire/eye/handle', 'FireEye', 'fireEyeDeviceIds deviceType'],
};

/** Routes that every service has for handling events: save, list, and chart of exception types. */
function handlingRoutes(service: Service): Routes {
  const [folder, name, ownFields] = service;
  // For `water` this gives the gauge, immersion and hydrant families. 'electrical' is excluded
  // first because it has no entry in `services`.
  const family = familyNames.filter((known) => known !== 'electrical' && services[known] === service);
  const neededFields = `eventIds deviceIds deviceFaultTypeId imgUrls ${ownFields}`;
  // The paths are put together from the table: folder '/smoke/handle/event' and name 'Smoke' give
  // '/smoke/handle/event/saveSmokeEventHandle'.
  return {
    [`${folder}/save${name}EventHandle`]: notifyLive(neededFields, (call: Call<Submission>) => {
      const { site, user, body } = call;
      const { eventIds, deviceFaultTypeId, description = '', imgUrls = '' } = body;
      // Restricting by family keeps one service from handling events of another; such an ID counts
      // as not found.
      const events = eventIds?.length ? site.sensorEvents.where({ id: eventIds, family }) : [];
      // All or nothing: if three events are requested and two are found, none is handled. This
      // check and the next must stay ahead of the loop, which has no way to undo a handling.
      if (!events.length || events.length < eventIds!.length) return resultReply('事件不存在或已被删除');
      if (!site.exceptionTypes.get(deviceFaultTypeId)) return resultReply('请选择异常类型');
      for (const event of events) {
        handle(site, event, { userId: user.id, deviceFaultTypeId: deviceFaultTypeId!, description, imgUrls });
      }
      return {};
    }),

    [`${folder}/find${name}EventHandleList`]: ({ site, body }: Call<{ eventId?: number }>): Reply => {
      const event = site.sensorEvents.get(body.eventId);
      // Puts the latest handling first. An unknown event gives an empty list, not an error.
      const rows = event ? handlingsOf(site, event).reverse() : [];
      return {
        listObj: rows.map(({ userId, ...row }) => {
          // Every stored handling in these families needs an existing exception type, which the
          // save route checks before storing.
          const { faultType, repairProposal } = site.exceptionTypes.get(row.deviceFaultTypeId)!;
          const record = { ...row, createUserName: site.users.get(userId)?.userName, faultType, repairProposal };
          return pick(record, 'createTime createUserName faultType repairProposal description imgUrls deviceFaultTypeId');
        }),
      };
    },

    [`${folder}/find${name}EventFaultTypeColumnChart`]: (call: Call<EventQuery>): Reply => ({
      object: columnsOf(call, findEvents(call, family)),
    }),
  };
}

/** Counts handled events by event type and exception type. */
function columnsOf({ site }: Call, events: SensorEvent[]) {
  // Event name, then exception type ID, then count. Grouping by name puts kinds of different
  // families together if they are called the same, which can matter for the water service.
  const groups = new Map<string, Map<number, number>>();
  for (const { family, faultEventType, exceptionTypeId } of events.filter(({ eventHandleTime }) => eventHandleTime)) {
    // Event types count from 1 and the array from 0, so type 1 is the entry at index 0.
    const { name } = families[family].events[faultEventType - 1];
    const group = groups.get(name) ?? new Map<number, number>();
    // `set` returns the inner map, so a new group is stored and an existing one updated in the
    // same step. Two events of one name with exception types 4 and 4 leave a single entry, 4 with
    // count 2.
    groups.set(name, group.set(exceptionTypeId, (group.get(exceptionTypeId) ?? 0) + 1));
  }
  // The result is nested: one inner array for each event name, with one column for each exception
  // type in it.
  return [...groups].map(([eventTypeDesc, counts]) =>
    [...counts].map(([id, faultCount]) => {
      const { faultType, faultColor } = site.exceptionTypes.get(id)!;
      return { eventTypeDesc, faultType, faultCount, faultColor };
    }),
  );
}

/**
 * The water service occurs three times among the values and builds the same paths each time. The
 * later copies replace the earlier ones with equivalent routes.
 */
export const handling = Object.assign({}, ...Object.values(services).map(handlingRoutes)) as Routes;

/** Exception types that the user can choose when handling an event. */
export const exceptionTypes: Routes = {
  '/fault/type/findFireFaultTypeList': ({ site, body }: Call<{ deviceType: number; faultEventType: number }>) => {
    // Device types 13 and 14 share handling code 2; the others are used as the code directly.
    // `Number` also accepts types sent as strings.
    const code = [13, 14].includes(Number(body.deviceType)) ? 2 : Number(body.deviceType);
    const family = familyNames.find((name) => families[name].handlingCode === code);
    // A device type that belongs to no family gives an empty list.
    const types = family ? site.exceptionTypes.where({ family, faultEventType: body.faultEventType }) : [];
    return { listObj: types.map((type) => pick(type, 'id faultType repairProposal')) };
  },
};
