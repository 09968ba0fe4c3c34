/** Longest time in ms, and largest distance in px, between the two taps of a double tap. */
const longestPause = 400;
const largestDistance = 20;

const backdrops = 'ion-backdrop, ion-modal, ion-popover';
const deleteButtons = '[aria-label^="删除"], [aria-label^="移除"]';

/**
 * Ignores the second tap of a double tap if the first one has closed an alert, opened a dialog or deleted an item. Otherwise,
 * it would change the screen behind the alert, close the dialog by its backdrop, or delete the next item.
 */
export function ignoreSecondTaps(): void {
  let last = { time: -longestPause, x: 0, y: 0, alert: null as Element | null, deletes: false };
  const check = (tap: MouseEvent) => {
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    const target = tap.target as Element;
    const isDoubleTap = time - last.time < longestPause && Math.hypot(x - last.x, y - last.y) < largestDistance;
    const isMisplaced = last.alert ? !last.alert.contains(target) : last.deletes || target.matches(backdrops);
    if (isDoubleTap && isMisplaced) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else if (tap.type === 'click') {
      last = { time, x, y, alert: target.closest('ion-alert'), deletes: !!target.closest(deleteButtons) };
    }
  };
  // Without `mousedown`, the tap would still set the focus.
  for (const type of ['mousedown', 'click'] as const) window.addEventListener(type, check, { capture: true });
}
