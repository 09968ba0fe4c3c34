import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PagedListPage } from '../../../components/pages/paged-list-page';
import { AppInfo, newsParentId } from '../../../services/app-info';
import { isSuccess } from '../../../services/request/reply-envelope';
import { UserService } from '../../../services/user.service';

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
