import { Directive, NgModule, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ComponentsModule } from '@app/components/ui/components.module';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { AppInfo, AppInfoQuery } from '@app/services/app-info';
import { UserService } from '@app/services/user.service';

/** Base class of screens that show one text from the backend, such as a help page. The `key` in the route selects the text. */
@Directive()
export abstract class InfoDetailPage implements OnInit {
  /** Undefined while loading. */
  info?: AppInfo;
  hasFailed = false;
  protected readonly key = inject(ActivatedRoute).snapshot.paramMap.get('key') ?? '';
  private readonly userService = inject(UserService);

  get title(): string {
    return this.info?.infoName ?? '';
  }

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.hasFailed = false;
    this.userService.getAppInfo(this.query()).subscribe({
      next: ([info = {}]) => (this.info = info),
      error: () => (this.hasFailed = true),
    });
  }

  protected abstract query(): AppInfoQuery;
}

/** Imports for the modules of screens that extend `InfoDetailPage`. */
@NgModule({ exports: [ComponentsModule, RichTextModule, UiModule] })
export class InfoDetailModule {}
