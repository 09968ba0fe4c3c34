import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';

// iPhones show that something is pressed only where somebody listens to touches.
document.addEventListener('touchstart', () => undefined, { passive: true });

// A picture that can't be loaded shows no broken sign: the theme has one of ours.
for (const outcome of ['error', 'load'] as const) {
  document.addEventListener(
    outcome,
    ({ target }) => target instanceof HTMLImageElement && target.classList.toggle('broken', outcome === 'error'),
    true,
  );
}

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error: unknown) => console.error(error));
