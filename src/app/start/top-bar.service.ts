import { Injectable, inject } from '@angular/core';
import { barBackground } from '@app/services/bar-background';
import { ThemeService } from '@app/services/theme.service';

/** Keeps the top bars of all screens in the look of the active skin. */
@Injectable({ providedIn: 'root' })
export class TopBarService {
  selectedTheme = { theme: true, 'light-theme-top': false, 'dark-theme-top': false };
  background = '';
  private readonly themeService = inject(ThemeService);

  /** The active skin comes at once, and then each change of it. */
  setTheme(): void {
    this.themeService.getActiveTheme().subscribe(() => void this.getUserBg());
  }

  private async getUserBg(): Promise<void> {
    await this.themeService.getTopBg();
    const { topBg, topColor } = this.themeService;
    this.setTopColor(topColor);
    const background = await barBackground(topBg);
    // The picture of a skin that was taken off meanwhile comes too late.
    if (topBg === this.themeService.topBg) this.background = background;
  }

  private setTopColor(colour: string): void {
    this.selectedTheme = { theme: true, 'light-theme-top': colour === '#000000', 'dark-theme-top': colour === '#ffffff' };
  }
}
