import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';

// iPhones show that something is pressed only where somebody listens to touches.
document.addEventListener('touchstart', () => undefined, { passive: true });

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error: unknown) => console.error(error));
