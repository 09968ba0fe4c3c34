/** Longest time in ms, and largest distance in px, between the two taps of a double tap. */
const longestPause = 400;
const largestDistance = 20;

const backdrops = 'ion-backdrop, ion-modal, ion-popover';
const buttons = 'button, ion-button, ion-item, a';

/**
 * Ignores the second tap of a double tap if the first one has closed an alert, opened a dialog or removed its own button.
 * Otherwise, it would change the screen behind the alert, close the dialog by its backdrop, or tap the next button.
 */
export function ignoreSecondTaps(): void {
  let last = { time: -longestPause, x: 0, y: 0, target: null as Element | null, page: null as Element | null };
  const check = (tap: MouseEvent) => {
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    const target = tap.target as Element;
    const isDoubleTap = time - last.time < longestPause && Math.hypot(x - last.x, y - last.y) < largestDistance;
    const alert = last.target?.closest('ion-alert');
    const isButtonGone = last.target?.closest(buttons)?.isConnected === false && last.page?.contains(target);
    if (isDoubleTap && (alert ? !alert.contains(target) : target.matches(backdrops) || isButtonGone)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else if (tap.type === 'click') {
      last = { time, x, y, target, page: target.closest('.ion-page') };
    }
  };
  // Without `mousedown`, the tap would still set the focus.
  for (const type of ['mousedown', 'click'] as const) window.addEventListener(type, check, { capture: true });
}
