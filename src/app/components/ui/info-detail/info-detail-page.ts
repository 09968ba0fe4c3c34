import { Directive, NgModule, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { AppInfo, AppInfoQuery } from '@app/services/app-info';
import { UserService } from '@app/services/user.service';

/** A screen that shows one text of the backend's editors; its address may end with the text's key. */
@Directive()
export abstract class InfoDetailPage implements OnInit {
  /** Absent until it is there. */
  info?: AppInfo;
  isLost = false;
  protected readonly key = inject(ActivatedRoute).snapshot.paramMap.get('key') ?? '';
  private readonly userService = inject(UserService);

  get title(): string {
    return this.info?.infoName ?? '';
  }

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.isLost = false;
    this.userService.getAppInfo(this.query()).subscribe({
      next: ([info = {}]) => (this.info = info),
      error: () => (this.isLost = true),
    });
  }

  protected abstract query(): AppInfoQuery;
}

/** What the template of such a screen is made of. */
@NgModule({ exports: [BackButtonModule, ComponentsModule, RichTextModule, UiModule] })
export class InfoDetailModule {}
