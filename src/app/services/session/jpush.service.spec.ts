import { quietHours } from './jpush.service';

describe('quietHours', () => {
  it.each([
    // window, now, quiet, next change
    ['', '', '07 23:30', true, '08 08:00'],
    ['', '', '07 02:00', true, '07 08:00'],
    ['', '', '07 08:30', false, '07 23:00'],
    ['22:00', '07:30', '07 07:45', false, '07 22:00'],
    ['23:30', '08:00', '07 23:10', false, '07 23:30'],
    ['12:00', '14:00', '07 13:00', true, '07 14:00'],
    ['12:00', '14:00', '07 15:00', false, '08 12:00'],
    // Ends and begins on time.
    ['23:00', '08:00', '07 23:00', true, '08 08:00'],
    ['23:00', '08:00', '07 08:00', false, '07 23:00'],
  ])('from "%s" to "%s" at %s', (fdStartTime, fdEndTime, now, quiet, change) => {
    const at = (text: string) => new Date(`2023-05-${text.replace(' ', 'T')}:00`);
    expect(quietHours(at(now), { notDisturb: true, fdStartTime, fdEndTime })).toEqual({ now: quiet, change: at(change) });
  });

  it('gives up on times that do not read as hours and minutes', () => {
    expect(quietHours(new Date(), { notDisturb: true, fdStartTime: 'Sun May 07', fdEndTime: '08:00' })).toBeUndefined();
  });
});
