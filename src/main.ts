import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';

// iOS applies `:active` styles only if the page has a touch listener.
document.addEventListener('touchstart', () => undefined, { passive: true });

// Marks images that failed to load, so that the theme can show a placeholder.
for (const outcome of ['error', 'load'] as const) {
  document.addEventListener(
    outcome,
    ({ target }) => target instanceof HTMLImageElement && target.classList.toggle('broken', outcome === 'error'),
    true,
  );
}

bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => console.error(error));
