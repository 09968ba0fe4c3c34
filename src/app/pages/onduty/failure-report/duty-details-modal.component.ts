import { Component, Input, OnInit, inject } from '@angular/core';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { DutyRecord, dutyCauses } from '@app/services/duty-record';
import { DutyRecordService } from '@app/services/duty-record.service';
import { OverlayService } from '@app/services/overlay.service';

@Component({
  selector: 'app-dutymodel',
  templateUrl: 'duty-details-modal.component.html',
  styleUrl: 'duty-details-modal.component.scss',
  standalone: false,
})
export class DutyDetailsModalComponent implements OnInit {
  @Input({ required: true }) detailItems!: DutyRecord;
  readonly causes = dutyCauses;
  /** Whether photos may be shown; false while loading. */
  permission = false;
  private readonly service = inject(DutyRecordService);
  private readonly gallery = inject(PreviewService);
  private readonly overlays = inject(OverlayService);

  get prevImgs(): string[] {
    return this.detailItems.imageUrls ?? [];
  }

  get prewNum(): number {
    return dutyCauses.reduce((total, { count }) => total + (this.detailItems[count] || 0), 0);
  }

  ngOnInit(): void {
    this.service
      .persionItemsData()
      .subscribe(({ object: codes }) => (this.permission = codes?.includes('photo_graph_manage_edit') === false));
  }

  preImgView(index: number): void {
    void this.gallery.open(this.prevImgs, index);
  }

  back(): void {
    void this.overlays.close();
  }
}
