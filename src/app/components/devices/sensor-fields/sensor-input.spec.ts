/*
 * Tests the form fields of sensors without rendering a form: how their values merge with those of
 * someone else, which error `findProblem` reports first, and how stored limits become text.
 */
import { Thresholds } from '@app/components/devices/thresholds/thresholds';
import { mergeChanges } from '@app/services/kept/merge-changes';
import { SensorInput, findProblem } from './sensor-input';

// The first argument of `mergeChanges` is the common starting point, and each of the other two
// changes one threshold. Both changes must survive, so 500/80 with 300/80 and 500/66 gives 300/66.
it('saving a threshold keeps the other thresholds that a colleague has changed', () => {
  const sensors = (leakageAlarmValue: string, tempAlarmValue1: string) => {
    // The thresholds not given here become empty texts in all versions, so they never count as
    // changes.
    const thresholds = new Thresholds({ leakageAlarmValue, tempAlarmValue1 });
    return { sensors: [new SensorInput('ID', {}, undefined, undefined, thresholds).values] };
  };
  const merged = mergeChanges(sensors('500', '80'), sensors('300', '80'), sensors('500', '66'));
  expect(merged).toEqual(sensors('300', '66'));
});

describe('findProblem', () => {
  // Sets the texts after construction, as typing would. The range makes the limits matter to
  // `findProblem`.
  const gauge = (typedNo: string, minValue = '', maxValue = '') =>
    Object.assign(new SensorInput('压力', {}, { label: '范围' }), { typedNo, minValue, maxValue });

  it.each([
    ['an empty form', [gauge('')], '请完善信息'],
    ['only spaces as ID', [gauge(' ', '0', '1')], '请完善信息'],
    ['a range without a sensor', [gauge('', '0', '1')], '请完善信息'],
    ['a sensor without a range', [gauge('A')], '请完善信息'],
    ['half a range', [gauge('A', '0.1')], '请完善信息'],
    ['a limit that is not a number', [gauge('A', '0.1', 'abc')], '请完善信息'],
    ['a lower limit above the upper one', [gauge('A', '1.2', '0.5')], '范围的下限不能大于上限'],
    ['a range from 0', [gauge('A', '0', '1.2')], undefined],
    ['negative limits', [gauge('A', '-3', '-1')], undefined],
    ['the same ID twice, once with a space', [gauge('A '), gauge('A')], 'id不能一样'],
    ['IDs that differ in case only', [gauge('a', '0', '1'), gauge('A', '0', '1')], undefined],
    ['one of two sensors', [gauge('A', '0', '1'), gauge('')], undefined],
    ['one sensor and the range of the other', [gauge('A', '0', '1'), gauge('', '0', '2')], undefined],
    ['one sensor and half a range of the other', [gauge('A', '0', '1'), gauge('', '', '2')], '请完善信息'],
    ['only an ID for a sensor without a range', [new SensorInput('ID', { sensorNo: '0' })], undefined],
  ])('with %s', (_name, inputs, problem) => expect(findProblem(inputs)).toBe(problem));

  // Each form has two problems, and only the earlier one in the order is reported: equal IDs
  // before the missing location, and that before the limits 2 and 1.
  it('checks the location after the IDs and before the ranges', () => {
    expect(findProblem([gauge('A'), gauge('A')], false)).toBe('id不能一样');
    expect(findProblem([gauge('A', '2', '1')], false)).toBe('请完善信息');
  });

  // A check for truthiness would turn the stored 0 into an empty field.
  it('shows stored limits as typed, including 0 and missing ones', () => {
    const { minValue, maxValue } = new SensorInput('', { minValue: 0 }, { label: '' });
    expect([minValue, maxValue]).toEqual(['0', '']);
  });
});
