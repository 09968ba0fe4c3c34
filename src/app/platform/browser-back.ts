let staysOn = (): boolean => false;
let isReturning = false;
let forgetting: ReturnType<typeof setTimeout> | undefined;

/** `ask` is called after each "back" of the browser; if it returns true, the app stays on the current screen. */
export function onBrowserBack(ask: () => boolean): void {
  staysOn = ask;
}

// Listeners run in the order in which they were added; this one must be able to stop the event before the router gets
// it.
window.addEventListener('popstate', (event) => {
  const stays = !isReturning && staysOn();
  if (stays || isReturning) event.stopImmediatePropagation();
  if (stays) history.forward();
  isReturning = stays;
  // `history.forward()` may emit no event; then the next one comes from the user.
  clearTimeout(forgetting);
  if (stays) forgetting = setTimeout(() => (isReturning = false), 1000);
});
