/*
 * Shows the inspection statistics of one month: a work order summary, a ring chart of check
 * points, and two paged lists of device systems and people. `showDates` is the shared state;
 * choosing a month goes through `seacrhData`, which stores it and then starts all four requests.
 * The two summaries are guarded by `read` against late answers, while the lists build their
 * queries from the `month` getter. The selected month is also passed on to the check point list
 * and the share popover.
 */
import { Component, OnInit, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Observable } from 'rxjs';
import { ChartOption } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { PagedList } from '@app/components/lists/paged-list';
import { CommonService } from '@app/services/common.service';
import {
  DeviceSystemSummary,
  MonthCheckPointSummary,
  MonthQuery,
  MonthStatisticsService,
  MonthTaskSummary,
  PersonnelSummary,
} from '@app/services/month-statistics.service';
import { OverlayService } from '@app/services/overlay.service';
import { RankedPerson, failureRate, rank, soundCount } from './ranking';
import { ReportSharePopoverComponent } from './report-share-popover.component';

const pageSize = 5;

/** Monthly statistics of the inspections. */
@Component({
  selector: 'app-work-statistics',
  templateUrl: 'work-statistics.page.html',
  styleUrl: 'work-statistics.page.scss',
  standalone: false,
})
export class WorkStatisticsPage implements OnInit {
  readonly monthNames = ['一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '十一', '十二'].map((name) => `${name}月`);
  readonly nowtime: string;
  /** "YYYY-MM" */
  showDates: string;
  workItems?: MonthTaskSummary;
  pieChart?: ChartOption;
  /** Whether the requests have failed. */
  lost = { tasks: false, points: false };
  /** Whether the highest number of inspections comes first. */
  orderDesc = true;
  readonly failureRate = failureRate;
  readonly soundCount = soundCount;

  /**
   * Must stay above `systems` and `people`, whose initialisers read it at once.
   */
  private readonly service = inject(MonthStatisticsService);
  private readonly commonService = inject(CommonService);
  private readonly navigation = inject(NavController);
  private readonly overlays = inject(OverlayService);
  readonly systems = new PagedList<DeviceSystemSummary, MonthQuery>({
    load: this.service.equipmentSystemData,
    // A function rather than a value, because `showDates` is still unset while the fields are
    // initialised and changes with each selection.
    query: () => this.month,
    pageSize,
  });
  readonly people = new PagedList<PersonnelSummary, MonthQuery>({
    load: this.service.personnelSituationData,
    query: () => this.month,
    pageSize,
  });

  constructor() {
    this.nowtime = this.commonService.getYearAndMonth(new Date());
    this.showDates = this.nowtime;
  }

  /**
   * Ranks only the rows loaded so far, so the bars may shrink when more people are loaded. Each
   * access returns a new array and leaves the list's own rows in their order.
   */
  get peopleItems(): RankedPerson[] {
    return rank(this.people.rows, this.orderDesc);
  }

  ngOnInit(): void {
    this.seacrhData(this.showDates);
  }

  /**
   * The month has to be stored first, as the requests and the check in `read` use it.
   */
  seacrhData(month: string): void {
    this.showDates = month;
    this.getWorkStatData();
    this.getPatrolData();
    void this.systems.replace();
    void this.people.replace();
  }

  /**
   * Also usable alone to repeat a failed request. Clearing both fields first makes an empty
   * `workItems` without `lost.tasks` mean that the answer is still pending.
   */
  getWorkStatData(): void {
    this.workItems = undefined;
    this.lost.tasks = false;
    this.read(this.service.workStatData(this.month), (summary) => {
      this.workItems = summary;
      this.lost.tasks = !summary;
    });
  }

  getPatrolData(): void {
    this.pieChart = undefined;
    this.lost.points = false;
    this.read(this.service.patrolPointData(this.month), (summary) => {
      // An empty answer leaves the chart undefined and marks the request as lost on the next line.
      this.pieChart = summary && drawPoints(summary);
      this.lost.points = !summary;
    });
  }

  sortNum(): void {
    this.orderDesc = !this.orderDesc;
  }

  toPoints(): void {
    void this.navigation.navigateForward('/overview-inspect', { queryParams: { creatTime: this.showDates } });
  }

  shareBtn(event: Event): void {
    const { projectId, projectName } = this.commonService;
    const inputs = { date: this.showDates, projectId, projectName };
    void this.overlays.popover(ReportSharePopoverComponent, event, inputs);
  }

  /**
   * The service is asked with the first day of the month, so `2024-05` becomes `2024-05-01`.
   */
  private get month(): MonthQuery {
    return { createTime: `${this.showDates}-01` };
  }

  /** Ignores the response if the user has selected another month in the meantime. */
  private read<T>(request: Observable<T>, show: (answer: T) => void): void {
    // Remembers the month at the time of the request. If the answer for `2024-04` arrives after
    // `2024-05` was chosen, the two differ and `show` isn't called.
    const { showDates } = this;
    request.subscribe((answer) => showDates === this.showDates && show(answer));
  }
}

/**
 * The total in the centre is `checkedNum` as delivered, not the sum of the three slices.
 */
function drawPoints({ checkedNum, normalCount, faultNum, noCheckedCount }: MonthCheckPointSummary): ChartOption {
  return ringOption({
    slices: [
      { name: '正常巡查点', value: normalCount, color: '#29ab91' },
      { name: '异常巡查点', value: faultNum, color: '#fe5741' },
      { name: '未检巡查点', value: noCheckedCount, color: '#ffa200' },
    ],
    centre: { text: '总巡查点', value: checkedNum },
    radius: [35, 62],
    startAngle: 180,
  });
}
