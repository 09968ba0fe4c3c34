import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { AppInfo, newsParentId } from '@app/services/app-info';
import { isSuccess } from '@app/services/request/reply-envelope';
import { UserService } from '@app/services/user.service';

@Component({ selector: 'app-news-list', templateUrl: 'news-list.page.html', styleUrl: 'news-list.page.scss', standalone: false })
export class NewsListPage extends PagedListPage<AppInfo> {
  private readonly userService = inject(UserService);

  protected fetch() {
    const { pageIndex, pageSize } = this;
    return this.userService
      .getAppInfoPaging({ parentId: newsParentId, pageSize, pageIndex })
      .pipe(map((reply) => (isSuccess(reply) ? { rows: reply.listObj ?? [], total: reply.totalCount ?? 0 } : undefined)));
  }
}
