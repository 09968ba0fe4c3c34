import { Component, NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { AlarmModule } from '../alarm/alarm.module';
import { TickedAlarmsPage } from '../alarm/ticked-alarms-page';

@Component({
  selector: 'app-acousto-batchs',
  templateUrl: '../alarm/ticked-alarms-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  standalone: false,
})
export class AcoustoBatchsPage extends TickedAlarmsPage {
  readonly title = '声光报警';

  confirm(): void {
    const { rows, ids } = this.selection;
    if (!rows.length) return void this.basePageService.toast({ message: '请先选择所需消音项!' });
    void this.saving.run(async () => {
      // An alarm may have started since the list was loaded, so the backend is asked, too.
      const areSilent = !rows.some(this.isSounding) && (await this.areSilent(rows));
      if (!areSilent) return this.ask('确定操作当前所选项!', () => this.silence({ ids }, rows));
      void this.basePageService.toast({ message: '所选项已全部为消音状态!' });
      await this.readAnew();
    });
  }
}

@NgModule({ declarations: [AcoustoBatchsPage], imports: [AlarmModule, screenPage(AcoustoBatchsPage)] })
export class AcoustoBatchsPageModule {}
