import type { Row } from './table';
import type { Site } from './site';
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

const picture = (path: string) => `<img src="{files}/${path}.svg">`;

export function addContent(site: Site): void {
  const add = (typeCode: string, values: Partial<Info>): Info =>
    site.infos.add({
      typeCode,
      parentId: 0,
      infoName: '',
      title: '',
      content: '',
      keyword: '',
      appVersion: '',
      thumbnail: '',
      createTime: timeText(ago(30 * day)),
      ...values,
    });

  const guide = { infoName: '引导页', appVersion: '5.2.0', content: [1, 2, 3].map((number) => picture(`guide/${number}`)).join('') };
  add('GUIDE_ANDROID_PAGE', guide);
  add('GUIDE_IOS_PAGE', guide);
  add('SERVICE_TEL', { infoName: '服务电话', content: '400-800-1190' });

  const clarity = add('CLARITY', { infoName: '图片质量' });
  add('', { parentId: clarity.id, title: '高清', content: '图片清晰，上传较慢，流量较多', keyword: '1' });
  add('', { parentId: clarity.id, title: '标准', content: '清晰度与速度兼顾，推荐使用', keyword: '0.8' });
  add('', { parentId: clarity.id, title: '流畅', content: '上传最快，适合网络较差的现场', keyword: '0.5' });

  for (const type of [1, 2]) {
    for (const [versionNum, updateContent, age] of versions) {
      site.versions.add({ type, versionNum, updateContent, createTime: timeText(ago(age * day)) });
    }
  }
}

const versions = [
  ['5.1.0', '<p>1. 新增月度工单统计</p><p>2. 优化离线巡检上传速度</p>', 160],
  ['5.2.0', '<p>1. 首页概括支持自定义</p><p>2. 新增声光报警联动</p><p>3. 修复已知问题</p>', 20],
] as const;
