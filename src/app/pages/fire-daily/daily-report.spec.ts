/*
 * Tests the pure functions that merge daily reports. Reports are written as short arrays, the name
 * first and then one text per title, which `form` expands and `textsOf` flattens again for
 * comparison.
 */
import { DailyForm, combine, emptyForm, isEmpty, mergeArr, withCurrentTitles } from './daily-report';

const titles = [
  { id: 1, titleName: '工作' },
  { id: 2, titleName: '故障' },
];
/**
 * Accepts at most two texts, one for each entry of `titles`; a third would have no item to be
 * written to.
 */
const form = (personnel: string, ...texts: string[]): DailyForm => {
  const written = emptyForm(titles);
  written.people.personnel = personnel;
  texts.forEach((content, index) => (written.itemLists[index].content = content));
  return written;
};
const textsOf = ({ people, itemLists }: DailyForm) => [people.personnel, ...itemLists.map(({ content }) => content)];

describe('A daily report', () => {
  // The columns are the stored report before editing, the user's version, the newest stored
  // version, the expected result and optionally the version last sent. In the last case the stored
  // "检查1号泵" equals the sent text, so the user's correction replaces it, while "放水" came from
  // someone else and is joined with "无".
  it.each([
    ['only the user wrote', ['', '', ''], ['张伟', '巡查', ''], ['', '', ''], ['张伟', '巡查', '']],
    ['others changed other fields', ['', '', ''], ['张伟', '', ''], ['', '放水', '无'], ['张伟', '放水', '无']],
    ['both wrote the same text', ['', '', ''], ['', '我写的', ''], ['', '他写的', ''], ['', '他写的\n我写的', '']],
    ['the user extended a stored text', ['', '放水', ''], ['', '放水，正常', ''], ['', '放水', ''], ['', '放水，正常', '']],
    ['the user removed a text', ['', '放水', '无'], ['', '', '无'], ['', '放水', '无'], ['', '', '无']],
    ['others shortened a text', ['', '放水，正常', ''], ['张伟', '放水，正常', ''], ['', '放水', ''], ['张伟', '放水', '']],
    [
      'the report was stored although the reply was lost',
      ['', '', ''],
      ['张伟', '巡查', ''],
      ['张伟', '巡查', ''],
      ['张伟', '巡查', ''],
    ],
    [
      'the user corrects the report after a lost reply',
      ['', '', ''],
      ['', '检查2号泵', '无'],
      ['', '检查1号泵', '放水'],
      ['', '检查2号泵', '放水\n无'],
      ['', '检查1号泵', ''],
    ],
  ])('merges the texts if %s', (_, before, mine, theirs, expected, sent?: string[]) => {
    const formOf = ([name, ...texts]: string[]) => form(name, ...texts);
    const written = { day: '', before: formOf(before), form: formOf(mine), sent: sent && formOf(sent) };
    expect(textsOf(combine(written, formOf(theirs)))).toEqual(expected);
  });

  // Merging keeps the order in which titles first appear, here 2, 3, 1, and turns a missing
  // content into an empty text. Applying the current titles reorders to 1, 2 and drops title 3; an
  // empty title list leaves the report as it was.
  it('joins texts with the same title, and uses the current titles of the project', () => {
    const stored = [
      { reportFromTitleId: 2, titleName: '故障', content: 'A' },
      { reportFromTitleId: 3, titleName: '已停用', content: 'C' },
      { reportFromTitleId: 2, titleName: '故障', content: 'B' },
      { reportFromTitleId: 1, titleName: '工作' },
    ];
    const read = { ...emptyForm(), itemLists: mergeArr(stored) };
    expect(textsOf(read)).toEqual(['', 'A\nB', 'C', '']);
    expect(textsOf(withCurrentTitles(read, titles))).toEqual(['', '', 'A\nB']);
    expect(textsOf(withCurrentTitles(read, []))).toEqual(['', 'A\nB', 'C', '']);
  });

  // The id 7 exists only in the newer stored item, so it survives only because that item is spread
  // over the user's.
  it('keeps the further fields of texts that were stored in the meantime', () => {
    const theirs = form('', '放水');
    Object.assign(theirs.itemLists[0], { id: 7 });
    const { itemLists } = combine({ day: '', before: form(''), form: form('', '巡查') }, theirs);
    expect(itemLists[0]).toEqual({ id: 7, reportFromTitleId: 1, titleName: '工作', content: '放水\n巡查' });
  });

  // The last form has no titles at all and therefore does not count as empty.
  it('is empty only if there are titles but no texts', () =>
    expect([emptyForm(titles), form('张伟'), form('', '无'), emptyForm()].map(isEmpty)).toEqual([true, false, false, false]));
});
