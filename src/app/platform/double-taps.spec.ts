/*
 * Sends pairs of clicks to page elements and counts whether the second one reaches its target.
 */
import { ignoreSecondTaps } from './double-taps';

/**
 * `backdrop` is the popover element itself; the others are buttons inside their elements.
 */
const [screen, alert, backdrop, menu] = ['main', 'ion-alert', 'ion-popover', 'ion-popover'].map((name, index) => {
  const overlay = document.body.appendChild(document.createElement(name));
  return index === 2 ? overlay : overlay.appendChild(document.createElement('button'));
});
const deleteButton = document.body.appendChild(document.createElement('button'));
deleteButton.ariaLabel = '删除设备';
let now = 0;

beforeAll(() => ignoreSecondTaps());

it.each([
  ['ignores a double tap that closes an alert', alert, screen, 300, 0, 0],
  ['ignores a double tap on the backdrop of a menu that it opens', screen, backdrop, 300, 0, 0],
  ['ignores a double tap that deletes an item', deleteButton, screen, 300, 0, 0],
  ['accepts a tap on a button of a new menu', screen, menu, 300, 0, 1],
  ['accepts a double tap within an alert', alert, alert, 300, 0, 1],
  ['accepts a later tap', alert, screen, 500, 0, 1],
  ['accepts a tap in another place', alert, screen, 300, 50, 1],
])('%s', (_case, first, second, pause, distance, expected) => {
  const taps = vi.fn();
  const tap = (target: Element, time: number, x: number) => {
    const click = new MouseEvent('click', { clientX: x, bubbles: true });
    // The browser sets `timeStamp` and it is read-only, so the event gets its own property to
    // control the pause.
    Object.defineProperty(click, 'timeStamp', { value: time });
    target.dispatchEvent(click);
  };
  // Keeps cases apart: even after a pause of 500, the next case starts 9,500 ms later.
  now += 10_000;
  tap(first, now, 0);
  // Added after the first tap, which may have the same target and must not be counted.
  second.addEventListener('click', taps, { once: true });
  tap(second, now + pause, distance);
  // An ignored tap leaves the listener in place, where a later case could trigger it.
  second.removeEventListener('click', taps);
  expect(taps).toHaveBeenCalledTimes(expected);
});
