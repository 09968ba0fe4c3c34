import { open, paged, type Call, type Paging, type Routes } from '../routes';
import type { DailyReport, ReportText } from '../site/daily-reports';
import { faultLevelOf, faultsIn, type DutyRecord, type FaultLevels } from '../site/duty';
import type { Site } from '../site/site';
import { dateText, timeText } from '../site/time';

interface MonthQuery {
  /** "YYYY-MM" */
  startTime: string;
  endTime: string;
}

type SentReport = Omit<DailyReport, 'id' | 'projectId' | 'day' | 'texts'> & {
  reportFromRecordList: ReportText[];
};

const today = () => dateText();

function recordsOf({ site, projectId, body }: Call<MonthQuery>): DutyRecord[] {
  const isInMonth = ({ fillTime }: DutyRecord) => fillTime.slice(0, 7) >= body.startTime && fillTime.slice(0, 7) <= body.endTime;
  return site.dutyRecords
    .where({ projectId })
    .filter(isInMonth)
    .sort((one, other) => one.fillTime.localeCompare(other.fillTime));
}

function describe(site: Site, record: DutyRecord) {
  const fillOrgUserName = site.users.get(record.fillUserId)?.userName;
  return { ...record, fillOrgUserName, faultCount: faultsIn(record), faultLevel: faultLevelOf(site, record) };
}

const titlesOf = (site: Site, projectId: number) =>
  site.reportTitles.where({ projectId }).map(({ id, titleName }) => ({ id, titleName }));

/** The app escapes `&` and `%` in these texts. */
const decodeText = (text: ReportText) => ({ ...text, content: text.content.replaceAll('%26', '&').replaceAll('%25', '%') });

export const report: Routes = {
  '/report/dutyRecord/findByDutyRecordList': (call: Call<MonthQuery>) => {
    const { site, user, projectId } = call;
    const list = recordsOf(call).map((record) => ({ ...describe(site, record), fillTime: record.fillTime.slice(0, 10) }));
    const [member] = site.members.where({ userId: user.id, projectId });
    const permission = site.roles.get(member?.roleId)?.permissions.includes('task_manage_edit') ?? false;
    return { object: { list: list.reverse(), permission } };
  },

  /** Returns the latest record if there is no ID. */
  '/report/dutyRecord/findByDutyRecord': ({ site, projectId, body }: Call<{ id?: number }>) => {
    const record = site.dutyRecords.where({ projectId, id: body.id }).at(-1);
    return record ? { obj: describe(site, record) } : { status: 220, msg: '暂无数据' };
  },

  /** There is one record per day. Saving again overwrites it, but keeps its photos. */
  '/report/dutyRecord/save': ({ site, user, projectId, body }: Call<Omit<DutyRecord, 'id'>>) => {
    const written = { ...body, projectId, fillUserId: user.id, fillTime: timeText() };
    const known = site.dutyRecords.where({ projectId }).find(({ fillTime }) => fillTime.startsWith(today()));
    if (!known) site.dutyRecords.add(written);
    else site.dutyRecords.change(known.id, { ...written, imageUrls: [...new Set([...known.imageUrls, ...body.imageUrls])] });
    return {};
  },

  '/report/dutyRecord/findByDataChart': (call: Call<MonthQuery>) => {
    const records = recordsOf(call);
    return {
      object: {
        timeList: records.map(({ fillTime }) => fillTime.slice(5, 10)),
        faultList: records.map(faultsIn),
        isolateList: records.map(({ isolateCount }) => isolateCount),
      },
    };
  },

  '/report/faultLevel/findByFaultLevel': ({ site, projectId }) => ({ obj: site.faultLevels.where({ projectId })[0] }),

  '/report/faultLevel/save': ({ site, projectId, body }: Call<FaultLevels>) => {
    const { level5, level4, level3, level2 } = body;
    site.faultLevels.change(site.faultLevels.where({ projectId })[0].id, { level5, level4, level3, level2 });
    return {};
  },

  '/from/findReportFromDate': ({ site, projectId }) => ({
    listObj: site.dailyReports.where({ projectId }).map((row) => ({ createTime: `${row.day} 00:00:00` })),
  }),

  '/title/findReportFromTitleList': ({ site, projectId, body }: Call<Paging>) => paged(titlesOf(site, projectId), body),

  '/from/findReportFromList': ({ site, projectId, body }: Call<{ createTime?: string }>) => {
    const [reportFrom] = site.dailyReports.where({ projectId, day: body.createTime ?? today() });
    return {
      object: { reportFromRecordList: reportFrom?.texts ?? [], reportFrom, reportFromTitleList: titlesOf(site, projectId) },
    };
  },

  '/from/saveReportFrom': ({ site, projectId, body }: Call<SentReport>) => {
    const { reportFromRecordList, ...people } = body;
    const day = today();
    const written = { ...people, projectId, day, texts: reportFromRecordList.map(decodeText) };
    const [known] = site.dailyReports.where({ projectId, day });
    if (known) site.dailyReports.change(known.id, written);
    else site.dailyReports.add(written);
    return {};
  },

  'GET /weather': open(() => ({ data: { weather: { content: { today: { temp: '18~26℃', condition: '多云' } } } } })),
};
