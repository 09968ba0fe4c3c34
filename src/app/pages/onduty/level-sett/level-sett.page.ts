import { Component, OnInit, inject } from '@angular/core';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { DutyRecordService } from '@app/services/duty-record.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { isMissing } from '@app/services/request/readers';
import { LevelField, changeNum, emptyLevels, toLevels, toSettings, troubleWith } from './fault-levels';

const loading = { message: '加载中...' };

interface Band {
  stars: number;
  from?: LevelField;
  to?: LevelField;
}

/** How many faults of a day earn how many stars in this project. */
@Component({
  selector: 'app-level-sett',
  templateUrl: 'level-sett.page.html',
  styleUrl: 'level-sett.page.scss',
  standalone: false,
})
export class LevelSettPage implements OnInit {
  levelLists = emptyLevels();
  /** Limits that nobody could read must not be written over. */
  isLost = false;
  readonly bands: Band[] = [
    { stars: 5, to: 'level5' },
    { stars: 4, from: 'level4', to: 'level44' },
    { stars: 3, from: 'level3', to: 'level33' },
    { stars: 2, from: 'level2', to: 'level22' },
    { stars: 1, from: 'level1' },
  ];
  readonly sending = new OneAtATime();
  private readonly service = inject(DutyRecordService);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    guardWork();
  }

  ngOnInit(): void {
    void this.loadLevels();
  }

  async loadLevels(): Promise<void> {
    const levels = await this.basePageService.whileLoading(this.service.getlevelData(), loading);
    this.isLost = isMissing(levels);
    if (levels && !isMissing(levels)) this.levelLists = toLevels(levels);
  }

  textOf(name: LevelField): string {
    return String(this.levelLists[name]);
  }

  changeNum(name: LevelField, { value }: HTMLInputElement): void {
    changeNum(this.levelLists, name, value);
  }

  subItem(): Promise<void> {
    return this.sending.run(async () => {
      const trouble = troubleWith(this.levelLists);
      if (trouble) return this.basePageService.incomplete(trouble);
      const back = this.basePageService.wayBack('/failure-report');
      const request = this.service.SavePreservation(toSettings(this.levelLists));
      if (await this.basePageService.send(request, { ...loading, done: '修改成功' })) back();
    });
  }
}
