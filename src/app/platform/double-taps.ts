/** Longest time in ms, and largest distance in px, between the two taps of a double tap. */
const longestPause = 350;
const largestDistance = 20;

/**
 * Ignores the second tap of a double tap if the first one has closed an alert. Otherwise, it would change the screen
 * behind the alert. Other dialogs close more slowly, and block taps until then.
 */
export function protectScreenBehindAlerts(): void {
  let last = { time: 0, x: 0, y: 0, alert: null as Element | null };
  const check = (tap: MouseEvent) => {
    const { timeStamp: time, clientX: x, clientY: y } = tap;
    const target = tap.target as Element;
    const isDoubleTap = time - last.time < longestPause && Math.hypot(x - last.x, y - last.y) < largestDistance;
    if (isDoubleTap && last.alert && !last.alert.contains(target)) {
      tap.preventDefault();
      tap.stopImmediatePropagation();
    } else if (tap.type === 'click') {
      last = { time, x, y, alert: target.closest('ion-alert') };
    }
  };
  // Without `mousedown`, the tap would still set the focus.
  for (const type of ['mousedown', 'click'] as const) window.addEventListener(type, check, { capture: true });
}
