/*
 * Draws one check point as a picture, a status and a few lines of text, for lists that differ in
 * whether they show the work order. The component is declared and exported by the small module
 * below, so that several screen modules can share it.
 */
import { Component, Input, NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { MonthCheckPointRow } from '@app/services/month-statistics.service';

/** Row of a check point with its inspection result. If there is a `taskName`, it also shows the work order. */
@Component({
  selector: 'app-point-row',
  template: `
    <img class="ui-picture" alt="" loading="lazy" [appPicture]="point.imgUrl" />
    <span class="texts">
      <span class="pair">
        <strong>{{ point.checkPointName }}</strong>
        <app-status [status]="point.taskCheckPointStatus" />
      </span>
      @if (point.taskName) {
        <time>{{ point.createTime }}</time>
        <span>巡查点ID：{{ point.qrNo }}</span>
        <span>执行人：{{ point.taskExecutorsName?.join('、') }}</span>
        <span>工单名称：{{ point.taskName }}</span>
      } @else {
        <span>{{ point.qrNo }}</span>
      }
      <span>{{ point.buildingName }}{{ point.floorName }}{{ point.pointLocation }}</span>
    </span>
  `,
  styleUrl: 'point-row.component.scss',
  standalone: false,
})
export class PointRowComponent {
  /**
   * The template reads it without a null check, so it must be set from the start. Missing names of
   * building, floor or executors simply show as empty text.
   */
  @Input({ required: true }) point!: MonthCheckPointRow;
}

/**
 * A component that isn't standalone may be declared in only one module, so screens import this one
 * instead.
 */
@NgModule({ declarations: [PointRowComponent], imports: [ComponentsModule, PictureModule], exports: [PointRowComponent] })
export class PointRowModule {}
