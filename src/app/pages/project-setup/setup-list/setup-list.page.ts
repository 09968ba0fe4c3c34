import { Component, inject } from '@angular/core';
import { CommonService } from '@app/services/common.service';

/** Menu of the project settings, for users who may change them. */
@Component({ selector: 'app-setup-list', templateUrl: 'setup-list.page.html', standalone: false })
export class SetupListPage {
  readonly entries = [{ name: '轮播图设置', icon: 'assets/svg/homebar/img-setup.svg', route: '/app-carousel' }];
  readonly mayEdit = inject(CommonService).holds('background_map_edit');
}
