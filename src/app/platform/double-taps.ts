/** Longest time in ms, and largest distance in px, between the two taps of a double tap. */
const longestPause = 400;
const largestDistance = 20;

const backdrops = 'ion-backdrop, ion-modal, ion-popover';

/**
 * Ignores the second tap of a double tap if the first one has closed an alert or opened a dialog. Otherwise, it would
 * change the screen behind the alert, or close the dialog by its backdrop.
 */
export function ignoreSecondTaps(): void {
  let last = { time: -longestPause, x: 0, y: 0, alert: null as Element | null };
  const check = (tap: MouseEvent) => {
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    const target = tap.target as Element;
    const isDoubleTap = time - last.time < longestPause && Math.hypot(x - last.x, y - last.y) < largestDistance;
    if (isDoubleTap && (last.alert ? !last.alert.contains(target) : target.matches(backdrops))) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else if (tap.type === 'click') {
      last = { time, x, y, alert: target.closest('ion-alert') };
    }
  };
  // Without `mousedown`, the tap would still set the focus.
  for (const type of ['mousedown', 'click'] as const) window.addEventListener(type, check, { capture: true });
}
