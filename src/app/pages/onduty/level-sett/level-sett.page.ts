import { Component, OnInit, inject } from '@angular/core';
import { map } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { DutyRecordService } from '@app/services/duty-record.service';
import { RecordForm } from '@app/services/kept/record-form';
import { isMissing } from '@app/services/request/readers';
import { LevelField, LevelLists, changeNum, emptyLevels, findProblem, toLevels, toSettings } from './fault-levels';

interface Band {
  stars: number;
  from?: LevelField;
  to?: LevelField;
}

/** Form for the daily rating of the project: how many faults result in how many stars. */
@Component({
  selector: 'app-level-sett',
  templateUrl: 'level-sett.page.html',
  styleUrl: 'level-sett.page.scss',
  standalone: false,
})
export class LevelSettPage implements OnInit {
  readonly bands: Band[] = [
    { stars: 5, to: 'level5' },
    { stars: 4, from: 'level4', to: 'level44' },
    { stars: 3, from: 'level3', to: 'level33' },
    { stars: 2, from: 'level2', to: 'level22' },
    { stars: 1, from: 'level1' },
  ];
  private readonly service = inject(DutyRecordService);
  private readonly basePageService = inject(BasePageService);
  readonly form = new RecordForm('faultLevels', {
    empty: emptyLevels(),
    read: () => this.service.getlevelData().pipe(map((stored) => (isMissing(stored) ? stored : stored && toLevels(stored)))),
    findProblem,
    save: (levels) => this.service.SavePreservation(toSettings(levels)),
  });

  get levelLists(): LevelLists {
    return this.form.value;
  }

  ngOnInit(): void {
    void this.form.open();
  }

  textOf(name: LevelField): string {
    return String(this.levelLists[name]);
  }

  changeNum(name: LevelField, { value }: HTMLInputElement): void {
    changeNum(this.levelLists, name, value);
  }

  subItem(): Promise<void> {
    const leave = this.basePageService.wayBack('/failure-report');
    return this.form.submit({ message: '加载中...', done: '修改成功' }, { leave });
  }
}
