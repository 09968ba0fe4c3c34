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

/** All news are filed under this item. */
export const newsParentId = 74;

/** A rich text cut at its double quotes: the addresses of its pictures are among the pieces. */
export function quotedPieces(content = ''): string[] {
  return content.split('"');
}
