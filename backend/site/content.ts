/*
 * Fills a site with the texts the app shows: guide pages, news, solutions, skins, manuals and
 * version notes. addContent runs the steps, and nearly all rows pass through add, which supplies
 * defaults for the fields a caller leaves out. Lists are stored as a parent row with children that
 * carry its id, so the parent is always added first. Contents are HTML strings built by picture
 * and paragraphs, with image paths behind a literal "{files}" prefix.
 */
import { articles, solutions } from './news';
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, timeText } from './time';

/** A text from the server, such as news, guides, skins and help pages. */
export interface Info extends Row {
  /**
   * Id of the row this one is listed under, or 0 for a row that stands alone or heads a list.
   */
  parentId: number;
  typeCode: string;
  infoName: string;
  title: string;
  content: string;
  /**
   * The meaning depends on the row: a factor such as "0.8" for picture quality, or a colour for
   * the downloaded skin.
   */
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

/** The app requests news with this fixed ID. */
const newsId = 74;

/**
 * "{files}" has no dollar sign, so it stays in the text as a placeholder and just the path is
 * filled in.
 */
const picture = (path: string) => `<img src="{files}/${path}.svg">`;
/**
 * Texts are inserted unescaped, so a "<" in one of them would be read as markup.
 */
const paragraphs = (texts: string[]) => texts.map((text) => `<p>${text}</p>`).join('');

function add(site: Site, values: Partial<Info>): Info {
  const none = { parentId: 0, typeCode: '', infoName: '', title: '', content: '', keyword: '', appVersion: '', thumbnail: '' };
  // Values come last and override both the blanks and the default age of 30 days. A field passed
  // explicitly as undefined would also replace its default.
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
  // An advert with a picture would cover the app for four seconds at each start.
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
  addManuals(site);
  addVersions(site);
}

/**
 * The number is the position within one call: signs('phone', 'check') refers to news/phone-0 and
 * news/check-1.
 */
const signs = (...names: string[]) => names.map((name, index) => picture(`news/${name}-${index}`)).join('');

/** Texts for the pages "about", "introduction", "label standard" and "functions". */
function addManuals(site: Site): void {
  add(site, { typeCode: 'ABOUT_US', infoName: '关于我们', title: '关于Qorvane' });
  add(site, {
    typeCode: 'INTRODUCE',
    infoName: '产品介绍',
    title: 'Qorvane介绍',
    content:
      picture('carousel/towers') +
      paragraphs([
        'Qorvane是面向建筑消防安全管理的移动工作平台，服务于物业、维保单位和消防控制室。',
        '巡查、检查、保养按计划派发到人，现场扫码即可逐项记录；没有网络的地下室和管井，也能照常工作，联网后自动上传。',
        '水压、水浸、烟感、消火栓、电气火灾等监测设备的状态实时可见，每一条告警从发生到处理都有据可查。',
      ]),
  });
  // Headings count from 1 but pictures from 0, so the entry headed "1." shows news/extinguisher-0.
  add(site, {
    typeCode: 'PASTE_STANDARD',
    infoName: '贴码标准',
    title: '二维码贴码标准',
    content: [
      ['extinguisher', '灭火器', '贴在箱门正面左上角，距边缘 3 厘米；无箱体的贴在瓶身标签上方，不得遮挡压力表和合格证。'],
      ['hydrant', '消火栓', '贴在箱门正面右上角，距地面约 1.5 米，避开玻璃和“消火栓”字样。'],
      ['detector', '探测器', '贴在就近墙面，距地面 1.5 米，并在标签上写明对应的编号。'],
      ['pump', '水泵房', '贴在控制柜门正面中部，远离散热口；潮湿处使用防水标签。'],
    ]
      .map(
        ([sign, name, text], index) =>
          `<h4>${index + 1}. ${name}</h4><div>${picture(`news/${sign}-${index}`)}<p>${text}</p></div>`,
      )
      .join(''),
  });
  add(site, {
    typeCode: 'FUNCTION_INTRODUCTION',
    infoName: '功能介绍',
    title: '功能介绍',
    content: [
      ['巡查与保养', '按计划领取工单，扫码或碰一碰标签即可开始，逐项判定并拍照留存。', signs('phone', 'check', 'extinguisher')],
      ['设备监测', '压力、水位、温度和漏水随时查看，异常立即提醒，单条或批量处理。', signs('gauge', 'detector', 'drop')],
      ['火警联动', '报警主机、极早期预警和火眼摄像机同屏跟踪，声光报警可远程消音。', signs('panel', 'bell', 'camera')],
      ['统计与值班', '月度工单、值班记录和维保日报一目了然，可直接分享。', signs('chart', 'people', 'check')],
    ]
      .map(([name, text, pictures]) => `<h3>${name}</h3><p>${text}</p><div class="img-box">${pictures}</div>`)
      .join(''),
  });
}

function addChildren(site: Site, parent: Partial<Info>, children: Partial<Info>[]): void {
  const { id: parentId } = add(site, parent);
  // parentId stands after the spread, so a child cannot bring its own. Children have no typeCode
  // unless they set one, and are tied to the list by parentId.
  for (const child of children) add(site, { ...child, parentId });
}

/** Articles and enough monthly reports for several pages. */
function addNews(site: Site): void {
  add(site, { id: newsId, infoName: '新闻' });
  const monthly = Array.from({ length: 21 }, (_, index) => {
    const month = ago(0);
    // Has to come before the change of month. On 31 March, going back one month would otherwise
    // give 31 February, which rolls over into March.
    month.setDate(1);
    // Index 0 is the previous month. In January the month becomes -1, which Date turns into
    // December of the year before.
    month.setMonth(month.getMonth() - 1 - index);
    const name = `${month.getFullYear()}年${month.getMonth() + 1}月`;
    // Same order as an article: picture name, infoName, title, then any number of paragraphs.
    return [
      'chart',
      `${name}消防安全月报`,
      `${name}巡查、维保与告警处理情况汇总。`,
      `${name}各项目按计划完成巡查与维护保养，发现的问题均已生成报修工单并跟踪处理。`,
    ];
  });
  // Articles come first and are therefore the newest. Dates go back six days per entry, so index 0
  // is 6 days old and index 2 is 18.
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
  // sign and paragraphs are taken out here because they serve to build the content, and the
  // remaining fields go into the row unchanged.
  const children = solutions.map(({ sign, paragraphs: texts, ...solution }, index) => ({
    ...solution,
    content: picture(`news/${sign}-${index}`) + paragraphs(texts),
  }));
  addChildren(site, { typeCode: 'IOT', infoName: '物联网' }, children);
}

/** Skins that are part of the app, and one that is downloaded. */
function addSkins(site: Site): void {
  // The colours match the pictures in the app.
  const looks = {
    qorv1: ['orange', '晨曦橙'],
    qorv2: ['teal', '松石绿'],
    qorv3: ['blue', '晴空蓝'],
    yuan1: ['sky', '元宵晴空'],
    yuan2: ['amber', '元宵暖金'],
    yuan3: ['spring', '元宵翠竹'],
    year1: ['red', '新春大吉'],
    year2: ['amber', '新春金橘'],
    year3: ['pink', '新春桃花'],
    spring: ['spring', '春日'],
  };
  // The same picture appears twice in a preview. Skins with the same look, such as year2 and
  // yuan2, share it.
  const preview = (look: string) => picture(`skin/${look}-preview`).repeat(2);
  addChildren(
    site,
    { typeCode: 'theme', infoName: '皮肤' },
    Object.entries(looks).map(([infoName, [look, title]]) => ({ infoName, title, content: preview(look) })),
  );

  // Each tab gives two names, the plain one and one with "-on", so there are eight, and thirteen
  // pictures with the parts below.
  const tabs = ['home', 'message', 'me', 'apps'].flatMap((tab) => [tab, `${tab}-on`]);
  const parts = [...tabs, 'scan', 'nfc', 'user', 'tabs', 'bar'];
  // A second row named spring, outside the theme list. The row in the list holds the preview, and
  // this one holds the pictures and the colour.
  add(site, { infoName: 'spring', keyword: '#ffffff', content: parts.map((part) => picture(`skin/spring-${part}`)).join('') });
}

function addVersions(site: Site): void {
  const versions = [
    ['5.1.0', ['新增月度工单统计', '优化离线巡检上传速度'], 160],
    ['5.2.0', ['首页概括支持自定义', '新增声光报警联动', '修复已知问题'], 20],
  ] as const;
  // Both platforms get the same two versions, which makes four rows. Within a platform the older
  // version is added first.
  for (const type of [1, 2]) {
    for (const [versionNum, news, age] of versions) {
      const updateContent = paragraphs(news.map((line, index) => `${index + 1}. ${line}`));
      site.versions.add({ type, versionNum, updateContent, createTime: timeText(ago(age * day)) });
    }
  }
}
