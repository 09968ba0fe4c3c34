/*
 * Fills each project with generated daily reports in three linked tables. Title rows are added
 * once per project, then each reported day gets one report row and one text row per title, joined
 * by reportId and reportFromTitleId. Projects, members and users must exist beforehand, because
 * the names come from them.
 */
import { Random } from './random';
import type { Site } from './site';
import type { Row } from './table';
import { ago, dateText, day } from './time';

/** Heading of a section in a project's daily reports. */
export interface ReportTitle extends Row {
  projectId: number;
  titleName: string;
}

export interface ReportText extends Row {
  reportId: number;
  reportFromTitleId: number;
  titleName: string;
  content: string;
}

export interface DailyReport extends Row {
  projectId: number;
  /** "YYYY-MM-DD" */
  day: string;
  personnel: string;
  company: string;
  director: string;
  owners: string;
  engineer: string;
  weather: string;
}

const titles: Record<string, string[]> = {
  当日维保工作内容: [
    '完成A座1至5层消火栓箱检查，补齐水带2条。',
    '湿式报警阀放水试验，压力开关动作正常。',
    '更换失效应急照明灯4盏，复测正常。',
  ],
  设备故障及处理情况: ['3层东侧感烟探测器误报，清洗后恢复。', '无新增故障。', '2号排烟风机皮带松动，已调整。'],
  消防控制室值班情况: ['主机运行正常，火警0起，故障2条。', '主备电切换试验正常，值班记录完整。'],
  明日工作计划: ['检查地下车库喷淋末端试水装置。', '配合装修单位恢复隔离探测器。'],
};

/** Creates reports for the last 60 days, except for some Sundays. */
export function addDailyReports(site: Site): void {
  // The fixed seed belongs to this function alone, so draws made elsewhere don't shift its
  // results.
  const random = new Random(17107);
  for (const { id: projectId } of site.projects.all) {
    const rows = Object.keys(titles).map((titleName) => site.reportTitles.add({ projectId, titleName }));
    const staff = site.members.where({ projectId }).map(({ userId }) => site.users.get(userId)!.userName);
    for (let age = 60; age > 0; age--) {
      const date = ago(age * day);
      // getDay() is 0 on Sundays, and the chance is drawn only then; other days are kept.
      if (!date.getDay() && random.chance(0.5)) continue;
      // These are five independent picks, so one member can fill several roles in the same report.
      const [personnel, company, director, owners, engineer] = Array.from({ length: 5 }, () => random.pick(staff));
      const people = { personnel, company, director, owners, engineer };
      const { id: reportId } = site.dailyReports.add({ projectId, day: dateText(date), weather: '晴', ...people });
      for (const { id: reportFromTitleId, titleName } of rows)
        site.reportTexts.add({ reportId, reportFromTitleId, titleName, content: random.pick(titles[titleName]) });
    }
  }
}
