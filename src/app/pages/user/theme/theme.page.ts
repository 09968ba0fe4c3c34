/*
 * Loads the skins from the user service, keeps the named ones and attaches their pictures.
 * Selecting one passes its name and second picture on to the detail screen, while the default is
 * restored directly through `SkinChoice`.
 */
import { Component, OnInit, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { AppInfo } from '@app/services/app-info';
import { ThemeService } from '@app/services/theme.service';
import { UserService } from '@app/services/user.service';
import { SkinChoice, picturesOf } from './skin-choice';

type OfferedSkin = AppInfo & { imgArr: string[] };

/** List of the available skins. */
@Component({
  selector: 'app-theme',
  templateUrl: 'theme.page.html',
  styleUrl: 'theme.page.scss',
  standalone: false,
})
export class ThemePage implements OnInit {
  /** Undefined while loading. */
  themes?: OfferedSkin[];
  private readonly userService = inject(UserService);
  private readonly themeService = inject(ThemeService);
  private readonly choice = inject(SkinChoice);
  private readonly navigation = inject(NavController);

  /** The active skin, if it is in the list. */
  get selectedTheme(): OfferedSkin | undefined {
    // Evaluated on each read, so it follows the active name without a reload. If several skins
    // share a name, the last one wins.
    return this.themes?.findLast(({ infoName }) => infoName === this.themeService.activeName);
  }

  ngOnInit(): void {
    this.loadThemes();
  }

  loadThemes(): void {
    // Puts the page back into the loading state, so that a reload doesn't show the old list.
    this.themes = undefined;
    this.userService.getAppInfoList({ typeCode: 'theme' }).subscribe((skins) => {
      // The name identifies a skin here and on the detail screen, so entries without one are
      // dropped.
      this.themes = skins.filter(({ infoName }) => infoName).map((skin) => ({ ...skin, imgArr: picturesOf(skin) }));
    });
  }

  selectTheme({ infoName, imgArr }: OfferedSkin): void {
    // Angular writes the object into the URL as matrix parameters. Index 1 is the second picture;
    // the fallback covers skins with fewer than two.
    void this.navigation.navigateForward(['/theme-detail', { src: imgArr[1] ?? '', infoName }]);
  }

  restoreDefault(): void {
    void this.choice.apply('');
  }
}
