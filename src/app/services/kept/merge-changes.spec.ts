/*
 * Checks a three-way merge with plain data, without storage or a form. Each case gives the record
 * as the user first saw it, as the user left it and as it is stored now, and then the result that
 * must come out. Together the cases fix who wins a conflict, which rows survive and in what order.
 */
import { mergeChanges } from './merge-changes';

// The first entry fills `%s` in the test name. In 'a new order', the user's 3, 1, 2 sets the order
// because known rows moved, and the stored 4 stays behind 1, its predecessor there: 3, 1, 4, 2.
it.each([
  ['a field', { name: 'A', place: '1F' }, { name: 'A', place: '2F' }, { name: 'B', place: '1F' }, { name: 'B', place: '2F' }],
  ['a field that both changed', { name: 'A' }, { name: 'mine' }, { name: 'theirs' }, { name: 'mine' }],
  ['a number input that was filled and cleared', { count: '' }, { count: null }, { count: 5 }, { count: 5 }],
  [
    'photos',
    { photos: ['a', 'b'] },
    { photos: ['b', 'mine'] },
    { photos: ['a', 'b', 'theirs'] },
    { photos: ['b', 'mine', 'theirs'] },
  ],
  [
    'a photo that comes first',
    { photos: ['a'] },
    { photos: ['mine', 'a'] },
    { photos: ['theirs'] },
    { photos: ['mine', 'theirs'] },
  ],
  [
    'equal new rows',
    { rows: [{ name: 'A' }] },
    { rows: [{ name: 'A' }, { name: 'new' }, { name: 'new' }] },
    { rows: [{ name: 'theirs' }, { name: 'A' }] },
    { rows: [{ name: 'theirs' }, { name: 'A' }, { name: 'new' }, { name: 'new' }] },
  ],
  ['a new order', { rows: [1, 2, 3] }, { rows: [3, 1, 2] }, { rows: [1, 4, 2, 3] }, { rows: [3, 1, 4, 2] }],
  [
    'rows that someone else has removed',
    { rows: [{ id: 1 }, { id: 2 }] },
    { rows: [{ id: 1, count: 5 }, { id: 2 }] },
    { rows: [] },
    { rows: [{ id: 1, count: 5 }] },
  ],
  [
    'a photo that arrived already',
    { photos: [] },
    { photos: ['mine'] },
    { photos: ['mine', 'theirs'] },
    { photos: ['mine', 'theirs'] },
  ],
  [
    'rows',
    { rows: [{ id: 1, name: 'A', count: 1 }, { id: 2 }, { id: 3 }] },
    { rows: [{ id: 1, name: 'A', count: 5 }, { id: 2 }, { name: 'new' }] },
    { rows: [{ id: 1, name: 'B', count: 1 }, { id: 3 }, { id: 4 }] },
    { rows: [{ id: 1, name: 'B', count: 5 }, { name: 'new' }, { id: 4 }] },
  ],
  [
    'people from a picker, which adds fields to them',
    { people: [{ userId: 1 }, { userId: 2 }] },
    { people: [{ userId: 1 }, { userId: 3, checked: true }] },
    { people: [{ userId: 1 }, { userId: 2 }, { userId: 3 }] },
    { people: [{ userId: 1 }, { userId: 3 }] },
  ],
  [
    'a chosen person, who is one value',
    { who: { id: 1, name: 'A' } },
    { who: { id: 2 } },
    { who: { id: 3, name: 'C' } },
    { who: { id: 2 } },
  ],
])('adds the changes of a user to the latest stored record: %s', (_, before, written, stored, merged) => {
  // `object` lets cases of different shapes share this call. `toEqual` also compares list order
  // and extra fields, so a misplaced row or a leftover `checked: true` fails.
  expect(mergeChanges<object>(before, written, stored)).toEqual(merged);
});
