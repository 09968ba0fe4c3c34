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

/** What the user found out about an event, and did. */
export interface HandlingFormResult {
  /** The type of the exception. */
  id: number;
  describe?: string;
  /** Addresses of the uploaded photos, joined by ";". */
  imgArr: string;
}

/** What the user has chosen and written himself. */
interface Handling {
  typeId?: number;
  text?: string;
  imgUrls: string[];
}

/** Takes down what an event turned out to be. Until the user writes himself, it shows what the last handling said. */
@Component({
  selector: 'app-exception-handling-component',
  templateUrl: 'exception-handling.component.html',
  standalone: false,
})
export class ExceptionHandlingComponent implements OnInit {
  readonly deviceType = input.required<number>();
  readonly faultEventType = input.required<number>();
  /** The events that are handled. */
  readonly events = input.required<readonly number[]>();
  readonly deviceFaultTypeId = input<number>();
  /** A template has null for what is missing. */
  readonly description = input<string | undefined, string | null | undefined>('', { transform: (text) => text ?? undefined });

  types: ExceptionType[] = [];
  choices: Option<number>[] = [];
  @ViewChild(PhotoComponent) private readonly photos!: PhotoComponent;
  readonly form = new RecordForm<Handling>('handling', {
    empty: { typeId: undefined, text: undefined, imgUrls: [] },
    photos: { box: () => this.photos, field: 'imgUrls' },
    findProblem: () => (this.type ? undefined : '请选择异常类型'),
    save: () => of({}),
  });
  private readonly deviceService = inject(DeviceService);

  get isLost(): boolean {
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

  /** Does nothing once they are there. */
  loadTypes(): void {
    if (this.types.length) return;
    const kind = { deviceType: this.deviceType(), faultEventType: this.faultEventType() };
    this.deviceService.findFireFaultTypeList(kind).subscribe((types) => {
      this.types = types;
      this.choices = types.map(({ id, faultType }) => ({ value: id, text: faultType }));
    });
  }

  /** Sends what the user has entered. `arrived` finds out whether the backend has it. */
  submit(
    order: Order,
    save: (result: HandlingFormResult) => Observable<ReplyEnvelope>,
    arrived: (result: HandlingFormResult) => Promise<boolean | Missing>,
  ): Promise<void> {
    const [id, describe, images] = [this.type?.id ?? 0, this.text, [...this.form.images]];
    // The photos get their URLs when they are uploaded.
    const result = () => ({ id, describe, imgArr: images.map(({ address = '' }) => address).join(';') });
    return this.form.submit({ ...order, arrived: () => arrived(result()) }, { save: () => save(result()) });
  }
}

@NgModule({
  declarations: [ExceptionHandlingComponent],
  imports: [ComponentsModule, FormModule, PhotoModule],
  exports: [ExceptionHandlingComponent],
})
export class ExceptionHandlingModule {}
