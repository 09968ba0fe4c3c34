/** An item of information that the backend's editors maintain: adverts, guides, skins, news, help texts. */
export interface AppInfo {
  id?: number;
  parentId?: number;
  typeCode?: string;
  infoName?: string;
  title?: string;
  /** Rich text. */
  content?: string;
  keyword?: string;
  appVersion?: string | number;
  thumbnail?: string;
  createTime?: string;
}

export interface AppInfoQuery {
  typeCode?: string;
  infoName?: string;
  id?: number;
  parentId?: number;
  type?: number;
  cloudType?: string;
  pageIndex?: number;
  pageSize?: number;
}

/** What stands between double quotes in a rich text, every second piece of it: addresses are picked out of there. */
export function quotedPieces(content = ''): string[] {
  return content.split('"');
}
