import { articles, solutions } from './news';
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, timeText } from './time';

/** A text that the server looks after: news, guides, skins, help. Children hang under their parent's id. */
export interface Info extends Row {
  parentId: number;
  typeCode: string;
  infoName: string;
  title: string;
  content: string;
  keyword: string;
  appVersion: string;
  thumbnail: string;
  createTime: string;
}

export interface AppVersion extends Row {
  /** 1 Android, 2 iOS. */
  type: number;
  versionNum: string;
  updateContent: string;
  createTime: string;
}

export interface Feedback extends Row {
  userId: number;
  content: string;
  userPhone?: string;
}

/** The app asks for the news by this parent. */
const newsId = 74;

const picture = (path: string) => `<img src="{files}/${path}.svg">`;
const paragraphs = (texts: string[]) => texts.map((text) => `<p>${text}</p>`).join('');

function add(site: Site, values: Partial<Info>): Info {
  const none = { parentId: 0, typeCode: '', infoName: '', title: '', content: '', keyword: '', appVersion: '', thumbnail: '' };
  return site.infos.add({ ...none, createTime: timeText(ago(30 * day)), ...values });
}

export function addContent(site: Site): void {
  const guide = {
    infoName: '引导页',
    appVersion: '5.2.0',
    content: [1, 2, 3].map((number) => picture(`poster/guide-${number}`)).join(''),
  };
  add(site, { typeCode: 'GUIDE_ANDROID_PAGE', ...guide });
  add(site, { typeCode: 'GUIDE_IOS_PAGE', ...guide });
  // Without a picture there is no advert: it would cover every start for four seconds.
  add(site, { typeCode: 'AD', infoName: '启动广告' });
  add(site, { typeCode: 'SERVICE_TEL', infoName: '服务电话', content: '400-800-1190' });
  addNews(site);
  addSolutions(site);
  addSkins(site);
  addChildren(site, { typeCode: 'CLARITY', infoName: '图片质量' }, [
    { title: '高清', content: '图片清晰，上传较慢，流量较多', keyword: '1' },
    { title: '标准', content: '清晰度与速度兼顾，推荐使用', keyword: '0.8' },
    { title: '流畅', content: '上传最快，适合网络较差的现场', keyword: '0.5' },
  ]);
  addVersions(site);
}

function addChildren(site: Site, parent: Partial<Info>, children: Partial<Info>[]): void {
  const { id: parentId } = add(site, parent);
  for (const child of children) add(site, { ...child, parentId });
}

/** Ten articles, and monthly reports enough to fill further pages. */
function addNews(site: Site): void {
  add(site, { id: newsId, infoName: '新闻' });
  const monthly = Array.from({ length: 21 }, (_, index) => {
    const month = new Date();
    month.setDate(1);
    month.setMonth(month.getMonth() - 1 - index);
    const name = `${month.getFullYear()}年${month.getMonth() + 1}月`;
    return [
      'chart',
      `${name}消防安全月报`,
      `${name}巡查、维保与告警处理情况汇总。`,
      `${name}各项目按计划完成巡查与维护保养，发现的问题均已生成报修工单并跟踪处理。`,
    ];
  });
  [...articles, ...monthly].forEach(([sign, infoName, title, ...texts], index) => {
    const image = `news/${sign}-${index}`;
    const createTime = timeText(ago((index + 1) * 6 * day));
    add(site, {
      parentId: newsId,
      infoName,
      title,
      thumbnail: `{files}/${image}.svg`,
      content: picture(image) + paragraphs(texts),
      createTime,
    });
  });
}

function addSolutions(site: Site): void {
  add(site, { typeCode: 'IOTBANNER', infoName: '物联网解决方案', content: picture('carousel/solutions') });
  const children = solutions.map(({ sign, paragraphs: texts, ...solution }, index) => ({
    ...solution,
    content: picture(`news/${sign}-${index}`) + paragraphs(texts),
  }));
  addChildren(site, { typeCode: 'IOT', infoName: '物联网' }, children);
}

/** The skins on offer: those that the app brings along, by their names, and one that only the server has. */
function addSkins(site: Site): void {
  const looks = {
    qorv1: 'blue',
    qorv2: 'teal',
    qorv3: 'violet',
    yuan1: 'orange',
    yuan2: 'sky',
    yuan3: 'red',
    year1: 'red',
    year2: 'orange',
    year3: 'violet',
  };
  const offer = Object.entries({ ...looks, spring: 'spring' });
  const preview = (look: string) => picture(`skin/${look}-preview`).repeat(2);
  addChildren(
    site,
    { typeCode: 'theme', infoName: '皮肤' },
    offer.map(([infoName, look]) => ({ infoName, content: preview(look) })),
  );

  const tabs = ['home', 'message', 'me', 'apps'].flatMap((tab) => [tab, `${tab}-on`]);
  const parts = [...tabs, 'scan', 'nfc', 'user', 'tabs', 'bar'];
  add(site, { infoName: 'spring', keyword: '#ffffff', content: parts.map((part) => picture(`skin/spring-${part}`)).join('') });
}

function addVersions(site: Site): void {
  const versions = [
    ['5.1.0', ['新增月度工单统计', '优化离线巡检上传速度'], 160],
    ['5.2.0', ['首页概括支持自定义', '新增声光报警联动', '修复已知问题'], 20],
  ] as const;
  for (const type of [1, 2]) {
    for (const [versionNum, news, age] of versions) {
      const updateContent = paragraphs(news.map((line, index) => `${index + 1}. ${line}`));
      site.versions.add({ type, versionNum, updateContent, createTime: timeText(ago(age * day)) });
    }
  }
}
