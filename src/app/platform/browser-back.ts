let staysOn = (): boolean => false;
let isReturning = false;
let forgetting: ReturnType<typeof setTimeout> | undefined;

/** Asked when a browser has gone back: whether the app stays on its screen all the same. */
export function onBrowserBack(ask: () => boolean): void {
  staysOn = ask;
}

// A window tells its listeners in their order, so this one must be there before the router's.
window.addEventListener('popstate', (event) => {
  const stays = !isReturning && staysOn();
  if (stays || isReturning) event.stopImmediatePropagation();
  if (stays) history.forward();
  isReturning = stays;
  // Who went forward has nowhere further to return to.
  clearTimeout(forgetting);
  if (stays) forgetting = setTimeout(() => (isReturning = false), 1000);
});
