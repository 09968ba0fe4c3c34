import { Injectable, inject } from '@angular/core';
import { barBackground } from '@app/services/bar-background';
import { ThemeService } from '@app/services/theme.service';

/** Applies the active skin to the top bars of all screens. */
@Injectable({ providedIn: 'root' })
export class TopBarService {
  selectedTheme = { theme: true, 'light-theme-top': false, 'dark-theme-top': false };
  background = '';
  private readonly themeService = inject(ThemeService);

  /** Applies the active skin now, and again after each change. */
  setTheme(): void {
    this.themeService.getActiveTheme().subscribe(() => void this.getUserBg());
  }

  private async getUserBg(): Promise<void> {
    await this.themeService.getTopBg();
    const { topBg, topColor } = this.themeService;
    this.setTopColor(topColor);
    const background = await barBackground(topBg);
    // Ignores the image if the skin was changed while it was loading.
    if (topBg === this.themeService.topBg) this.background = background;
  }

  private setTopColor(colour: string): void {
    this.selectedTheme = { theme: true, 'light-theme-top': colour === '#000000', 'dark-theme-top': colour === '#ffffff' };
  }
}
