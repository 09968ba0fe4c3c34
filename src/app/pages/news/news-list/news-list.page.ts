/*
 * Lists the news page by page: the base class does the paging, and this class supplies the request
 * and its fixed criteria.
 */
import { Component, inject } from '@angular/core';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { AppInfo, newsParentId } from '@app/services/app-info';
import { UserService } from '@app/services/user.service';

@Component({ selector: 'app-news-list', templateUrl: 'news-list.page.html', styleUrl: 'news-list.page.scss', standalone: false })
export class NewsListPage extends PagedListPage<AppInfo> {
  /**
   * The function is read off the service and later called as a member of the page, so it has to
   * work without the service as its `this`.
   */
  protected readonly fetch = inject(UserService).getAppInfoPaging;
  protected override readonly criteria = () => ({ parentId: newsParentId });
}
