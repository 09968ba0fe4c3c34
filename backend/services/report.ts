/*
 * Serves the duty records, the fault levels and the daily reports of a project, and a fixed
 * weather reply. The list and the chart of duty records both start from `recordsOf`, and
 * `describe` adds the computed fault count and level where they are shown. Duty records and
 * reports are kept once per day: a save first looks for today's entry, then adds or overwrites it.
 * Days and months are compared as text, which works because times start with year, month and day
 * in fixed width.
 */
import { inRows, needs, open, paged, pick, type Call, type Paging, type Routes } from '../routes';
import type { DailyReport, ReportText } from '../site/daily-reports';
import { faultLevelOf, faultsIn, type DutyRecord, type FaultLevels } from '../site/duty';
import type { Site } from '../site/site';
import { dateText, timeText } from '../site/time';

interface MonthQuery {
  /** "YYYY-MM" */
  startTime: string;
  endTime: string;
}

type SentReport = Omit<DailyReport, 'id' | 'projectId' | 'day'> & {
  /** Only texts that are already stored have an ID. */
  reportFromRecordList: (Omit<ReportText, 'id' | 'reportId'> & { id?: number })[];
};

const causes = `isolateCount isolateDescription noResponseCount noResponseDescription errorResponseCount errorResponseDescription
  dirtyCount dirtyDescription otherCount otherDescription`;
const levels = 'level5 level4 level3 level2';
const people = 'personnel company director owners engineer';
const text = 'reportFromTitleId titleName content';

/**
 * A function and not a constant, so that a process running past midnight moves on to the new day.
 */
const today = () => dateText();

/**
 * Returns the records oldest first; callers that want another order must turn it themselves.
 */
function recordsOf({ site, projectId, body }: Call<MonthQuery>): DutyRecord[] {
  // Both months are included. With an end of `2024-06`, a record of `2024-06-30` is kept, because
  // only its first seven characters are compared.
  const isInMonth = ({ fillTime }: DutyRecord) => fillTime.slice(0, 7) >= body.startTime && fillTime.slice(0, 7) <= body.endTime;
  return site.dutyRecords
    .where({ projectId })
    .filter(isInMonth)
    .sort((one, other) => one.fillTime.localeCompare(other.fillTime));
}

/**
 * Count and level are computed at each read. The name is undefined if the user no longer exists.
 */
function describe(site: Site, record: DutyRecord) {
  const fillOrgUserName = site.users.get(record.fillUserId)?.userName;
  return { ...record, fillOrgUserName, faultCount: faultsIn(record), faultLevel: faultLevelOf(site, record) };
}

const titlesOf = (site: Site, projectId: number) =>
  site.reportTitles.where({ projectId }).map(({ id, titleName }) => ({ id, titleName }));

export const report: Routes = {
  '/report/dutyRecord/findByDutyRecordList': (call: Call<MonthQuery>) => {
    const { site, user, projectId } = call;
    // The time is cut to the day only now, after `recordsOf` has sorted by the full time.
    const list = recordsOf(call).map((record) => ({
      ...pick(describe(site, record), 'id faultCount isolateCount faultLevel'),
      fillTime: record.fillTime.slice(0, 10),
    }));
    const [member] = site.members.where({ userId: user.id, projectId });
    // Without a membership or a known role the chain ends in undefined, which `??` turns into
    // false.
    const permission = site.roles.get(member?.roleId)?.permissions.includes('task_manage_edit') ?? false;
    // `reverse` works in place, but `list` is a new array from `map`, so no stored data is
    // reordered.
    return { object: { list: list.reverse(), permission } };
  },

  /** Returns the latest record if there is no ID. */
  '/report/dutyRecord/findByDutyRecord': ({ site, projectId, body }: Call<{ id?: number }>) => {
    // `at(-1)` takes the last match in table order, so it finds the latest record as long as
    // records are added day by day.
    const record = site.dutyRecords.where({ projectId, id: body.id }).at(-1);
    const fields = `id fillTime fillOrgUserName faultLevel faultCount imageUrls ${causes}`;
    return record ? { obj: pick(describe(site, record), fields) } : { status: 220, msg: '暂无数据' };
  },

  /** There is one record per day. Saving again overwrites it, but keeps its photos. */
  '/report/dutyRecord/save': needs(`${causes} imageUrls`, ({ site, user, projectId, body }: Call<Omit<DutyRecord, 'id'>>) => {
    // The fields after the spread win over the body: project, user and time come from the call and
    // the clock.
    const written = { ...body, projectId, fillUserId: user.id, fillTime: timeText() };
    const known = site.dutyRecords.where({ projectId }).find(({ fillTime }) => fillTime.startsWith(today()));
    // Counts and descriptions are replaced, while photos add up: saving photo b after photo a
    // leaves both, a first.
    if (!known) site.dutyRecords.add(written);
    else site.dutyRecords.change(known.id, { ...written, imageUrls: [...known.imageUrls, ...body.imageUrls] });
    return {};
  }),

  '/report/dutyRecord/findByDataChart': (call: Call<MonthQuery>) => {
    // The three lists below share their positions: the same index belongs to the same record, so
    // none of them may be filtered alone. The time label is month and day, so `2024-05-17
    // 08:30:00` becomes `05-17`.
    const records = recordsOf(call);
    return {
      object: {
        timeList: records.map(({ fillTime }) => fillTime.slice(5, 10)),
        faultList: records.map(faultsIn),
        isolateList: records.map(({ isolateCount }) => isolateCount),
      },
    };
  },

  '/report/faultLevel/findByFaultLevel': ({ site, projectId }) => ({
    obj: pick(site.faultLevels.where({ projectId })[0], levels),
  }),

  '/report/faultLevel/save': needs(levels, ({ site, projectId, body }: Call<FaultLevels>) => {
    const { level5, level4, level3, level2 } = body;
    // Changes the project's existing row and adds none, so the project must already have its
    // levels. Naming the four fields keeps anything else in the body out of the table.
    site.faultLevels.change(site.faultLevels.where({ projectId })[0].id, { level5, level4, level3, level2 });
    return {};
  }),

  '/from/findReportFromDate': ({ site, projectId }) => ({
    listObj: site.dailyReports.where({ projectId }).map((row) => ({ createTime: `${row.day} 00:00:00` })),
  }),

  '/title/findReportFromTitleList': ({ site, projectId, body }: Call<Paging>) => paged(titlesOf(site, projectId), body),

  '/from/findReportFromList': ({ site, projectId, body }: Call<{ createTime?: string }>) => {
    // Without `createTime` today's report is meant. If there is none, the reply has no texts and
    // no `reportFrom`, but still has the titles.
    const [report] = site.dailyReports.where({ projectId, day: body.createTime ?? today() });
    const texts = report ? site.reportTexts.where({ reportId: report.id }) : [];
    return {
      object: {
        reportFromRecordList: texts.map((row) => pick(row, `id ${text}`)),
        reportFrom: report && pick(report, people),
        reportFromTitleList: titlesOf(site, projectId),
      },
    };
  },

  /**
   * A text with an ID replaces all stored texts with its title. Texts without an ID are added. The app escapes `&` and
   * `%` in them.
   */
  '/from/saveReportFrom': needs(
    `${people} weather ${inRows('reportFromRecordList', text)}`,
    ({ site, projectId, body }: Call<SentReport>) => {
      // Takes the texts out of the body, so that only the report's own fields go to
      // `dailyReports`.
      const { reportFromRecordList: texts, ...report } = body;
      const written = { ...report, projectId, day: today() };
      // The default is evaluated only if today has no report yet, so `add` runs at most once. The
      // `change` that follows matters for a report that was already there.
      const [known = site.dailyReports.add(written)] = site.dailyReports.where({ projectId, day: today() });
      site.dailyReports.change(known.id, written);
      // Suppose titles 3 and 4 have stored texts. A sent text with an ID and title 3 marks all
      // stored texts of title 3, and those of title 4 stay. A sent text of title 3 without an ID
      // marks nothing.
      const isReplaced = (row: ReportText) => texts.some((one) => one.id && one.reportFromTitleId === row.reportFromTitleId);
      const replaced = site.reportTexts.where({ reportId: known.id }).filter(isReplaced);
      // The old rows go before the new ones are added, as both carry the same titles.
      site.reportTexts.remove(replaced.map(({ id }) => id));
      // Undoes the escaping: `%26` is stored as `&` and `%25` as `%`.
      for (const row of texts) site.reportTexts.add({ ...row, reportId: known.id, content: decodeURIComponent(row.content) });
      return {};
    },
  ),

  'GET /weather': open(() => ({ data: { weather: { content: { today: { temp: '18~26℃', condition: '多云' } } } } })),
};
