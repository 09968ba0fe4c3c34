/*
 * Lets the user tick several alarms and silence them together. Ticks are kept in `selection`,
 * which `toggleAll` fills and `confirm` reads. Both do their backend work inside `saving.run`, and
 * `confirm` asks for the current state before it offers to silence anything.
 */
import { Component, NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { readAllPages } from '@app/services/request/all-pages';
import { isMissing } from '@app/services/request/readers';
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

  /** Also selects the alarms on pages that are not loaded yet, because they may sound, too. */
  override toggleAll(): void {
    // When every loaded alarm is ticked, the tap means the opposite and clears the whole
    // selection, including ticks from pages that are not loaded.
    if (this.selection.hasAll(this.list)) return this.selection.clear();
    // Ticks the loaded alarms at once, so they stay selected even if reading the other pages
    // fails.
    this.selection.add(this.list);
    if (!this.pages.hasNext) return;
    void this.saving.run(async () => {
      // The page number and size follow the criteria in the spread and therefore override any
      // values there.
      const all = readAllPages((pageIndex) => this.fetchOwn({ ...this.criteria(), pageIndex, pageSize: 1000 }));
      const rows = await this.basePageService.whileLoading(all);
      this.selection.add(rows);
      // The count is that of the loaded list: with 15 loaded rows the message says that 15 are
      // selected.
      if (isMissing(rows)) void this.basePageService.toast({ message: `仅选中已加载的${this.list.length}项` });
    });
  }

  confirm(): void {
    const { rows, ids } = this.selection;
    if (!rows.length) return void this.basePageService.toast({ message: '请先选择所需消音项!' });
    void this.saving.run(async () => {
      // Asks the backend, because the alarms may have started or stopped since they were selected.
      const areSilent = await this.basePageService.whileLoading(this.areSilent(rows));
      // Goes on to the confirmation unless the alarms are known to be silent. If they are, nothing
      // is sent and the list is read again, since its rows were out of date.
      if (!areSilent) return this.ask('确定操作当前所选项!', () => this.silence({ ids }, rows));
      void this.basePageService.toast({ message: '所选项已全部为消音状态!' });
      await this.readAnew();
    });
  }
}

@NgModule({ declarations: [AcoustoBatchsPage], imports: [AlarmModule, screenPage(AcoustoBatchsPage)] })
export class AcoustoBatchsPageModule {}
