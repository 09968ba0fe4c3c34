import type { Call, Reply, Routes } from '../../routes';
import { families, familyNames, type FamilyName } from '../../site/monitoring/families';
import type { SensorEvent } from '../../site/monitoring/records';
import { handle, handlingsOf } from '../../site/monitoring/reports';
import { notifyLive, findEvents, resultReply, type EventQuery } from './query';

interface Submission {
  eventIds?: number[];
  deviceFaultTypeId?: number;
  description?: string;
  imgUrls?: string;
}

/** Routes that every service has for handling events: save, list, and chart of exception types. */
function handlingRoutes(folder: string, name: string, family: FamilyName[]): Routes {
  return {
    [`${folder}/save${name}EventHandle`]: notifyLive((call: Call<Submission>) => {
      const { site, user, body } = call;
      const { eventIds, deviceFaultTypeId, description = '', imgUrls = '' } = body;
      const events = eventIds?.length ? site.sensorEvents.where({ id: eventIds, family }) : [];
      if (!events.length || events.length < eventIds!.length) return resultReply('事件不存在或已被删除');
      if (!site.exceptionTypes.get(deviceFaultTypeId)) return resultReply('请选择异常类型');
      for (const event of events) {
        handle(site, event, { userId: user.id, deviceFaultTypeId: deviceFaultTypeId!, description, imgUrls });
      }
      return {};
    }),

    [`${folder}/find${name}EventHandleList`]: ({ site, body }: Call<{ eventId?: number }>): Reply => {
      const event = site.sensorEvents.get(body.eventId);
      const rows = event ? handlingsOf(site, event).reverse() : [];
      return {
        listObj: rows.map(({ userId, ...row }) => {
          const { faultType, repairProposal } = site.exceptionTypes.get(row.deviceFaultTypeId)!;
          return { ...row, createUserName: site.users.get(userId)?.userName, faultType, repairProposal };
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
  const groups = new Map<string, Map<number, number>>();
  for (const { family, faultEventType, exceptionTypeId } of events.filter(({ eventHandleTime }) => eventHandleTime)) {
    const { name } = families[family].events[faultEventType - 1];
    const group = groups.get(name) ?? new Map<number, number>();
    groups.set(name, group.set(exceptionTypeId, (group.get(exceptionTypeId) ?? 0) + 1));
  }
  return [...groups].map(([eventTypeDesc, counts]) =>
    [...counts].map(([id, faultCount]) => {
      const { faultType, faultColor } = site.exceptionTypes.get(id)!;
      return { eventTypeDesc, faultType, faultCount, faultColor };
    }),
  );
}

export const handling: Routes = {
  ...handlingRoutes('/water/event/handle', 'Water', ['water-gauge', 'immersion', 'hydrant']),
  ...handlingRoutes('/smoke/handle/event', 'Smoke', ['smoke']),
  ...handlingRoutes('/fire/alarm/handle', 'FireAlarm', ['fire']),
  ...handlingRoutes('/vesa/event/handle', 'Vesa', ['early']),
  ...handlingRoutes('/linkage/event/handle', 'Linkage', ['acousto']),
  ...handlingRoutes('/fire/eye/handle', 'FireEye', ['eye']),
};

/** Exception types that the user can choose when handling an event. */
export const exceptionTypes: Routes = {
  '/fault/type/findFireFaultTypeList': ({ site, body }: Call<{ deviceType: number; faultEventType: number }>) => {
    const code = [13, 14].includes(Number(body.deviceType)) ? 2 : Number(body.deviceType);
    const family = familyNames.find((name) => families[name].handlingCode === code);
    return { listObj: family ? site.exceptionTypes.where({ family, faultEventType: body.faultEventType }) : [] };
  },
};
