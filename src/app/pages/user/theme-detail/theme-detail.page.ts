/*
 * Previews the skin given by the route parameters, and offers one button that either applies it or
 * goes back to the default. The comparison with the active skin decides both the button's label
 * and its effect.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { SkinChoice } from '@app/pages/user/theme/skin-choice';
import { ThemeService } from '@app/services/theme.service';

/** Preview of a skin. */
@Component({
  selector: 'app-theme-detail',
  templateUrl: 'theme-detail.page.html',
  styleUrl: 'theme-detail.page.scss',
  standalone: false,
})
export class ThemeDetailPage {
  private readonly address = inject(ActivatedRoute).snapshot.paramMap;
  private readonly choice = inject(SkinChoice);
  readonly src = this.address.get('src') ?? '';
  readonly infoName = this.address.get('infoName') ?? '';
  private readonly themeService = inject(ThemeService);

  /** Whether this skin is not the active one. */
  get flag(): boolean {
    return this.themeService.activeName !== this.infoName;
  }

  get btnText(): string {
    return this.flag ? '使用皮肤' : '恢复默认';
  }

  /**
   * An empty name selects the default. If qorv1 is active and shown here, flag is false and the
   * button applies the empty name.
   */
  changeTheme(): void {
    void this.choice.apply(this.flag ? this.infoName : '');
  }
}
