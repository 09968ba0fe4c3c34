/** Content that editors maintain in the backend: adverts, guides, skins, news and help texts. */
export interface AppInfo {
  id?: number;
  parentId?: number;
  typeCode?: string;
  infoName?: string;
  title?: string;
  /** HTML. */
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

export const newsParentId = 74;

/** Splits HTML at its double quotes, so that the URLs of its images become separate strings. */
export function quotedPieces(content = ''): string[] {
  return content.split('"');
}
