import { Component, OnInit, ViewChild, inject } from '@angular/core';
import { map } from 'rxjs';
import { wholeNumber } from '@app/components/ui/form/whole-number';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { CommonService } from '@app/services/common.service';
import { DutyForm, DutyRecord, dutyCauses } from '@app/services/duty-record';
import { DutyRecordService } from '@app/services/duty-record.service';
import { RecordForm } from '@app/services/kept/record-form';
import { isMissing } from '@app/services/request/readers';
import { BasePageService } from '@app/services/base-page.service';
import { formatDate } from '@app/services/utilities';

type Count = (typeof dutyCauses)[number]['count'];

/** A duty record and its day, "YYYY-MM-DD". */
type DatedForm = DutyForm & { day: string };

const empty: DatedForm = {
  isolateCount: '',
  isolateDescription: '',
  noResponseCount: '',
  noResponseDescription: '',
  errorResponseCount: '',
  errorResponseDescription: '',
  dirtyCount: '',
  dirtyDescription: '',
  otherCount: '',
  otherDescription: '',
  imageUrls: [],
  day: '',
};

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
  readonly form = new RecordForm<DatedForm>('dutyRecord', {
    empty,
    read: () => this.service.getInfoData().pipe(map((record) => (isMissing(record) ? record : record && toForm(record)))),
    photos: { box: () => this.photos, field: 'imageUrls' },
    daily: '记录',
    findProblem: (form): string | undefined => {
      const undescribed = dutyCauses.find(({ count, description }) => form[count] && !form[description]);
      if (undescribed) return undescribed.missing;
      return this.photos?.noPermission || this.form.images.length ? undefined : '请上传现场图片!';
    },
    save: (form, stored) => this.service.addRecordData(toSent(form, stored)),
  });

  get formData(): DutyForm {
    return this.form.value;
  }

  ngOnInit(): void {
    void this.form.open();
  }

  setCount(count: Count, { value }: HTMLInputElement): void {
    this.formData[count] = wholeNumber(value, 99_999) || '';
  }

  subItem(): Promise<void> {
    this.form.value.day = formatDate(new Date());
    return this.form.submit({ message: '加载中...' }, { leave: this.basePageService.wayBack('/failure-report') });
  }
}

/** Converts a record to form values, without the photos of an earlier day. */
function toForm(record: DutyRecord): DatedForm {
  const day = record.fillTime?.slice(0, 10) ?? '';
  const imageUrls = day === formatDate(new Date()) ? (record.imageUrls ?? []) : [];
  const counts = dutyCauses.map(({ count }) => [count, record[count] || '']);
  return { ...empty, ...record, ...Object.fromEntries(counts), imageUrls, day };
}

/** Sends only the new photos, because the backend adds them to the photos of the same day. */
function toSent({ day: _day, ...form }: DatedForm, stored: DatedForm): DutyForm {
  const counts = dutyCauses.map(({ count }) => [count, form[count] || 0]);
  const imageUrls = form.imageUrls.filter((url) => !stored.imageUrls.includes(url));
  return { ...form, ...Object.fromEntries(counts), imageUrls };
}
