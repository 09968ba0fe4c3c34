/** The staff named in a report, in the order of the form. The field names are defined by the backend. */
export const people = [
  { field: 'personnel', label: '维保人员' },
  { field: 'company', label: '维保班长' },
  { field: 'director', label: '项目主管' },
  { field: 'owners', label: '技术员' },
  { field: 'engineer', label: '责任工程师' },
] as const;

export type People = Record<(typeof people)[number]['field'], string>;

/** A heading in the reports of a project. */
export interface ReportTitle {
  id: number;
  titleName: string;
}

/** Stored texts have further fields, which must be sent back. Without them, the backend would add the text a second time. */
export interface ReportText {
  reportFromTitleId: number;
  titleName: string;
  content: string;
}

export type StoredText = Omit<ReportText, 'content'> & { content?: string };

/** The report as edited in the form. */
export interface DailyForm {
  people: People;
  itemLists: ReportText[];
}

export const emptyForm = (titles: readonly ReportTitle[] = []): DailyForm => ({
  people: { personnel: '', company: '', director: '', owners: '', engineer: '' },
  itemLists: titles.map(({ id, titleName }) => ({ reportFromTitleId: id, titleName, content: '' })),
});

export const isEmpty = ({ people: names, itemLists }: DailyForm): boolean =>
  itemLists.length > 0 && !Object.values(names).some(Boolean) && !itemLists.some(({ content }) => content);

/** Joins texts that have the same title, because the backend may store several. */
export function mergeArr(texts: readonly StoredText[]): ReportText[] {
  const merged = new Map<number, ReportText>();
  for (const { content = '', ...text } of texts) {
    const first = merged.get(text.reportFromTitleId);
    merged.set(text.reportFromTitleId, first ? { ...first, content: `${first.content}\n${content}` } : { ...text, content });
  }
  return [...merged.values()];
}

/** Returns the report with one text for each current title, or unchanged if there are no titles. */
export function withCurrentTitles({ people: names, itemLists }: DailyForm, titles: readonly ReportTitle[]): DailyForm {
  const blank = emptyForm(titles).itemLists;
  const written = blank.map(
    (item) =>
      itemLists.find((text) => text.reportFromTitleId === item.reportFromTitleId && text.titleName === item.titleName) ?? item,
  );
  return { people: { ...names }, itemLists: (titles.length ? written : itemLists).map((item) => ({ ...item })) };
}

/** A draft, with the stored report on which it is based. */
export interface ReportDraft {
  /** "YYYY-MM-DD" */
  day: string;
  before: DailyForm;
  form: DailyForm;
  /** The report as it was last sent, if the reply is not known. */
  sent?: DailyForm;
  sentAt?: number;
}

export const isChanged = ({ before, form }: ReportDraft): boolean => JSON.stringify(before) !== JSON.stringify(form);

/** Merges two versions of a text. If both differ from the stored text, both are kept. */
function mergeTexts(theirs: string, mine: string, before: string, sent: string): string {
  if (theirs === before || theirs === sent) return mine;
  if (mine === before || theirs.includes(mine)) return theirs;
  return mine.includes(theirs) ? mine : `${theirs}\n${mine}`;
}

/** Applies the user's changes to a report that others may have changed in the meantime. */
export function combine({ before, form: mine, sent = before }: ReportDraft, theirs: DailyForm): DailyForm {
  const itemIn = ({ itemLists }: DailyForm, id: number) => itemLists.find(({ reportFromTitleId }) => reportFromTitleId === id);
  const isNew = ({ reportFromTitleId: id }: ReportText) =>
    ![...mine.itemLists, ...before.itemLists].some(({ reportFromTitleId }) => reportFromTitleId === id);
  const names = { ...mine.people };
  for (const { field } of people) {
    names[field] = mergeTexts(theirs.people[field], mine.people[field], before.people[field], sent.people[field]);
  }
  return {
    people: names,
    itemLists: [...mine.itemLists, ...theirs.itemLists.filter(isNew)].map((item) => {
      const textOf = (form: DailyForm) => itemIn(form, item.reportFromTitleId)?.content ?? '';
      return {
        ...item,
        ...itemIn(theirs, item.reportFromTitleId),
        content: isNew(item) ? item.content : mergeTexts(textOf(theirs), textOf(mine), textOf(before), textOf(sent)),
      };
    }),
  };
}

/** Escapes characters that the backend would interpret as parts of a URL. */
export const ReplaceMmethod = (text: string): string => text.replaceAll('%', '%25').replaceAll('&', '%26');
