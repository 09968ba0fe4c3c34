import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { CommonService } from '@app/services/common.service';
import { FaultTypeCache } from '@app/services/offline/fault-type-cache';
import { OverlayService } from '@app/services/overlay.service';
import { StoredTasksPage } from '@app/pages/offline-task/stored-tasks-page';

const btns = [
  { name: '下载', eve: 'download' },
  { name: '编辑', eve: 'edit' },
];

@Component({
  selector: 'app-task-list',
  templateUrl: 'task-list.page.html',
  styleUrl: 'task-list.page.scss',
  standalone: false,
})
export class OfflineTaskListPage extends StoredTasksPage {
  protected override readonly constructorName = 'OfflineTaskListPage';
  private readonly commonService = inject(CommonService);
  private readonly faultTypes = inject(FaultTypeCache);
  private readonly navigation = inject(NavController);
  private readonly overlays = inject(OverlayService);

  override ngOnInit(): void {
    super.ngOnInit();
    void this.faultTypes.refreshDaily();
  }

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.commonService.loadSetPermission();
  }

  async showMore(event: Event): Promise<void> {
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice) await this.navigation.navigateForward(choice === 'edit' ? '/delete-task' : '/download-list');
  }
}
