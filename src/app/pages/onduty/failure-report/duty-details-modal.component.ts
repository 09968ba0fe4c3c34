import { Component, Input, OnInit, inject } from '@angular/core';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { CommonService } from '@app/services/common.service';
import { DutyRecord, dutyCauses } from '@app/services/duty-record';
import { OverlayService } from '@app/services/overlay.service';

/** One day's duty record in full. */
@Component({
  selector: 'app-dutymodel',
  templateUrl: 'duty-details-modal.component.html',
  styleUrl: 'duty-details-modal.component.scss',
  standalone: false,
})
export class DutyDetailsModalComponent implements OnInit {
  @Input({ required: true }) detailItems!: DutyRecord;
  readonly causes = dutyCauses;
  /** Photos may be shown; not before that is known. */
  permission = false;
  private readonly commonService = inject(CommonService);
  private readonly gallery = inject(PreviewService);
  private readonly overlays = inject(OverlayService);

  get prevImgs(): string[] {
    return this.detailItems.imageUrls ?? [];
  }

  get prewNum(): number {
    return dutyCauses.reduce((total, { count }) => total + (this.detailItems[count] || 0), 0);
  }

  ngOnInit(): void {
    this.commonService.getPermission().subscribe((codes) => (this.permission = !codes.includes('photo_graph_manage_edit')));
  }

  preImgView(index: number): void {
    void this.gallery.open(this.prevImgs, index);
  }

  back(): void {
    void this.overlays.close();
  }
}
