import { Component, OnInit, inject } from '@angular/core';
import { CommonService } from '@app/services/common.service';

/** What can be set for the whole project, by those who may. */
@Component({ selector: 'app-setup-list', templateUrl: 'setup-list.page.html', standalone: false })
export class SetupListPage implements OnInit {
  readonly entries = [{ name: '轮播图设置', icon: 'assets/svg/homebar/img-setup.svg', route: '/app-carousel' }];
  permissions: string[] = [];
  private readonly commonService = inject(CommonService);

  async ngOnInit(): Promise<void> {
    this.permissions = await this.commonService.permission();
  }
}
