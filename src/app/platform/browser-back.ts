let shouldStay = (): boolean => false;
let isGoingForward = false;
let reset: ReturnType<typeof setTimeout> | undefined;

/** `ask` is called after each "back" of the browser; if it returns true, the app stays on the current screen. */
export function onBrowserBack(ask: () => boolean): void {
  shouldStay = ask;
}

// Listeners run in the order in which they were added; this one must be able to stop the event before the router gets
// it.
window.addEventListener('popstate', (event) => {
  const stays = !isGoingForward && shouldStay();
  if (stays || isGoingForward) event.stopImmediatePropagation();
  if (stays) history.forward();
  isGoingForward = stays;
  // Browsers may emit no event for `history.forward()`. After a second, the next event counts as a "back" by the user.
  clearTimeout(reset);
  if (stays) reset = setTimeout(() => (isGoingForward = false), 1000);
});
