import { Component, NgModule, OnInit, ViewChild, inject, input } from '@angular/core';
import { Observable, of } from 'rxjs';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import type { Option } from '@app/components/ui/options/options.component';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { ExceptionType } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { RecordForm } from '@app/services/kept/record-form';
import { Order } from '@app/services/orders';
import { Missing, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** Result of the form, as sent to the backend. */
export interface HandlingFormResult {
  /** Id of the exception type. */
  id: number;
  describe?: string;
  /** URLs of the uploaded photos, separated by ";". */
  imgArr: string;
  /** Time of the previous handling, which may have the same content. */
  previousTime?: string;
}

/** The user's input. Undefined fields show the values of the previous handling. */
interface Handling {
  typeId?: number;
  text?: string;
  imgUrls: string[];
  previousTime?: string;
}

/** Form for handling an event: exception type, description and photos. Initially shows the values of the previous handling. */
@Component({
  selector: 'app-exception-handling-component',
  templateUrl: 'exception-handling.component.html',
  standalone: false,
})
export class ExceptionHandlingComponent implements OnInit {
  readonly deviceType = input.required<number>();
  readonly faultEventType = input.required<number | undefined>();
  /** Ids of the events to handle. */
  readonly events = input.required<readonly number[]>();
  readonly deviceFaultTypeId = input<number>();
  readonly previousTime = input<string>();
  /** Templates pass null for missing values. */
  readonly description = input<string | undefined, string | null | undefined>('', { transform: (text) => text ?? undefined });

  types: ExceptionType[] = [];
  choices: Option<number>[] = [];
  @ViewChild(PhotoComponent) private readonly photos!: PhotoComponent;
  readonly form = new RecordForm<Handling>('handling', {
    empty: { typeId: undefined, text: undefined, imgUrls: [], previousTime: undefined },
    photos: { box: () => this.photos, field: 'imgUrls' },
    findProblem: () => (this.type ? undefined : '请选择异常类型'),
    save: () => of({}),
  });
  private readonly deviceService = inject(DeviceService);

  get hasFailed(): boolean {
    return isMissing(this.types);
  }

  get type(): ExceptionType | undefined {
    const id = this.form.value.typeId ?? (this.deviceFaultTypeId() || undefined);
    return id === undefined && this.types.length === 1 ? this.types[0] : this.types.find((type) => type.id === id);
  }

  get text(): string | undefined {
    return this.form.value.text ?? this.description();
  }

  ngOnInit(): void {
    const events = this.events().toSorted((one, other) => one - other);
    void this.form.open(this.deviceType(), events.join());
    this.loadTypes();
  }

  /** Loads the exception types, unless they are already loaded. */
  loadTypes(): void {
    if (this.types.length) return;
    const kind = { deviceType: this.deviceType(), faultEventType: this.faultEventType() };
    this.deviceService.findFireFaultTypeList(kind).subscribe((types) => {
      this.types = types;
      this.choices = types.map(({ id, faultType }) => ({ value: id, text: faultType }));
    });
  }

  /** Saves the form. `arrived` finds out whether the backend has saved it, if the response was lost. */
  submit(
    order: Order,
    save: (result: HandlingFormResult) => Observable<ReplyEnvelope>,
    arrived: (result: HandlingFormResult) => Promise<boolean | Missing>,
  ): Promise<void> {
    // The values of the previous handling may change before the next attempt.
    const { previousTime = this.previousTime() ?? '' } = this.form.value;
    if (this.type) Object.assign(this.form.value, { typeId: this.type.id, text: this.text, previousTime });
    const resultOf = ({ typeId = 0, text, imgUrls, ...rest }: Handling) => ({
      ...rest,
      id: typeId,
      describe: text,
      imgArr: imgUrls.join(';'),
    });
    return this.form.submit(
      { ...order, arrived: (sent) => arrived(resultOf(sent)) },
      { save: (handling) => save(resultOf(handling)) },
    );
  }
}

@NgModule({
  declarations: [ExceptionHandlingComponent],
  imports: [ComponentsModule, FormModule, PhotoModule],
  exports: [ExceptionHandlingComponent],
})
export class ExceptionHandlingModule {}
