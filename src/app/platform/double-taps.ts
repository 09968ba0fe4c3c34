/** Longest time in ms, and largest distance in px, between the two taps of a double tap. */
const longestPause = 350;
const largestDistance = 20;

/**
 * Ignores the second tap of a double tap if the first one has closed an alert. Otherwise, it would change the screen
 * behind the alert. Other dialogs close more slowly, and block taps until then.
 */
export function protectScreenBehindAlerts(): void {
  let last: { tap: MouseEvent; alert: Element | null } | undefined;
  const check = (tap: MouseEvent) => {
    const target = tap.target as Element;
    const isDoubleTap =
      last &&
      tap.timeStamp - last.tap.timeStamp < longestPause &&
      Math.hypot(tap.clientX - last.tap.clientX, tap.clientY - last.tap.clientY) < largestDistance;
    if (isDoubleTap && last?.alert && !last.alert.contains(target)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else if (tap.type === 'click') {
      last = { tap, alert: target.closest('ion-alert') };
    }
  };
  // Without `mousedown`, the tap would still set the focus.
  for (const type of ['mousedown', 'click'] as const) window.addEventListener(type, check, { capture: true });
}
