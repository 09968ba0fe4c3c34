import { Component, Input, NgModule, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { ListsModule } from '@app/components/lists/lists.module';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { DeviceFilter, FaultDevice, FaultPoint, PointFilter } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { OverlayService } from '@app/services/overlay.service';
import { PageReply, Paging } from '@app/services/request/readers';

/** The value that the picker lists. */
export enum PickerType {
  PointName = 1,
  PointId = 2,
  DeviceId = 3,
}

type Row = Partial<FaultPoint> & Partial<FaultDevice> & { id: number };
type Query = PointFilter & DeviceFilter;

/** `data` is undefined if the user cancelled or selected the option for all rows. */
export interface PickerChoice {
  type?: 'cancel' | 'all';
  data?: Row;
}

/** Modal to select one check point or device. */
@Component({
  selector: 'app-select-page',
  templateUrl: 'fault-point-picker.component.html',
  styleUrl: 'fault-point-picker.component.scss',
  standalone: false,
})
export class FaultPointPickerComponent extends PagedListPage<Row, Query> {
  @Input() dataType = PickerType.PointName;
  @Input() title = '请选择';
  @Input() header = '';
  @Input() textName: 'pointName' | 'qrNo' = 'pointName';
  /** Filters of the list. */
  @Input() params: Query = {};
  /** Text of the option for all rows; '' if there is no such option. */
  @Input() all = '';
  /** Text of the current selection. */
  @Input() chosen = '';
  override readonly pageSize = 50;
  private readonly faultService = inject(FaultService);
  private readonly overlays = inject(OverlayService);

  get placeholder(): string {
    return `请输入${this.header}`;
  }

  textOf(row: Row): string {
    return row[this.textName] ?? '';
  }

  checkedInfo(data: Row): void {
    this.closeWith({ data });
  }

  checkedAll(): void {
    this.closeWith({ type: 'all' });
  }

  close(): void {
    this.closeWith({ type: 'cancel' });
  }

  protected fetch(query: Query & Paging): Observable<PageReply<Row>> {
    return this.dataType === PickerType.DeviceId
      ? this.faultService.findDeviceSysNameList(query)
      : this.faultService.findPointNameList(query);
  }

  protected override criteria(): Query {
    return this.query ? { ...this.params, [this.textName]: this.query } : this.params;
  }

  private closeWith(choice: PickerChoice): void {
    void this.overlays.close(choice);
  }
}

@NgModule({ declarations: [FaultPointPickerComponent], imports: [ListsModule, ModalHeaderModule] })
export class FaultPointPickerModule {}
