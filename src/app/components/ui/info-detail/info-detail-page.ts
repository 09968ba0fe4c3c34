import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { finalize } from 'rxjs';
import { AppInfo, AppInfoQuery } from '@app/services/app-info';
import { UserService } from '@app/services/user.service';

/** A screen that shows one item of information to read; its address ends with the item's key. */
@Directive()
export abstract class InfoDetailPage implements OnInit {
  info: AppInfo = {};
  isLoading = true;
  private readonly key = inject(ActivatedRoute).snapshot.paramMap.get('key') ?? '';
  private readonly userService = inject(UserService);

  ngOnInit(): void {
    this.userService
      .getAppInfo(this.query(this.key))
      .pipe(finalize(() => (this.isLoading = false)))
      .subscribe(([info = {}]) => (this.info = info));
  }

  protected abstract query(key: string): AppInfoQuery;
}
