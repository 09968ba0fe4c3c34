import { Component, OnInit, ViewChild, inject } from '@angular/core';
import { wholeNumber } from '@app/components/ui/form/whole-number';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { CommonService } from '@app/services/common.service';
import { DutyForm, dutyCauses } from '@app/services/duty-record';
import { DutyRecordService } from '@app/services/duty-record.service';
import { RecordForm } from '@app/services/kept/record-form';
import { BasePageService } from '@app/services/base-page.service';

type Count = (typeof dutyCauses)[number]['count'];

const empty: DutyForm = {
  isolateCount: 0,
  isolateDescription: '',
  noResponseCount: 0,
  noResponseDescription: '',
  errorResponseCount: 0,
  errorResponseDescription: '',
  dirtyCount: 0,
  dirtyDescription: '',
  otherCount: 0,
  otherDescription: '',
  imageUrls: [],
};

const findUndescribed = (form: DutyForm) => dutyCauses.find(({ count, description }) => form[count] && !form[description]);

/** Form for today's duty record: how many faults remain, by cause. It starts with the values of the latest record. */
@Component({
  selector: 'app-add-record',
  templateUrl: 'add-record.page.html',
  styleUrl: 'add-record.page.scss',
  standalone: false,
})
export class AddRecordPage implements OnInit {
  readonly topTitle = inject(CommonService).projectName || '项目名称';
  readonly causes = dutyCauses;
  @ViewChild(PhotoComponent) private readonly photos?: PhotoComponent;
  private readonly service = inject(DutyRecordService);
  private readonly basePageService = inject(BasePageService);
  readonly form = new RecordForm<DutyForm>('dutyRecord', {
    empty,
    read: () => this.service.getInfoData(),
    photos: { box: () => this.photos, field: 'imageUrls' },
    daily: '记录',
    findProblem: (form): string | undefined => {
      const undescribed = findUndescribed(form);
      if (undescribed) return undescribed.missing;
      return this.photos?.noPermission || this.form.images.length ? undefined : '请上传现场图片!';
    },
    // The backend adds the photos to those of the same day, so only the new ones are sent.
    save: (form, stored) =>
      this.service.addRecordData({ ...form, imageUrls: form.imageUrls.filter((url) => !stored.imageUrls.includes(url)) }),
  });
  /** The fields that show "0". In the others, 0 is shown as an empty field. */
  private readonly zeros = new Set<Count>();

  get formData(): DutyForm {
    return this.form.value;
  }

  ngOnInit(): void {
    void this.form.open();
  }

  countIn(field: Count): number | '' {
    return this.formData[field] || (this.zeros.has(field) ? 0 : '');
  }

  setCount(field: Count, { value }: HTMLInputElement): void {
    this.formData[field] = wholeNumber(value, 99_999);
    if (value) this.zeros.add(field);
    else this.zeros.delete(field);
  }

  subItem(): Promise<void> {
    if (!findUndescribed(this.formData)) for (const { count } of dutyCauses) this.zeros.add(count);
    return this.form.submit({ message: '加载中...' }, { leave: this.basePageService.wayBack('/failure-report') });
  }
}
