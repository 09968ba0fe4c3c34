import { Router } from '@angular/router';

/** Whether the app shows one of its first screens. False after a notification or a tag has opened another one. */
export function isAtStart(router: Router): boolean {
  const url = String(router.currentNavigation()?.extractedUrl ?? router.url);
  return /^\/(tabs\/tab1|login|slider)?([;?]|$)/.test(url);
}
