import { Component, NgModule, OnInit, ViewChild, computed, inject, input, signal } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { BasePageService } from '@app/services/base-page.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { PhotoImage } from '@app/services/photo/photo.service';
import { ExceptionType } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { isMissing } from '@app/services/request/readers';

/** What the user found out about an event, and did. */
export interface HandlingFormResult {
  /** The type of the exception. */
  id: number;
  describe?: string;
  /** Addresses of the uploaded photos, joined by ";". */
  imgArr: string;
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

  readonly types = signal<ExceptionType[]>([]);
  readonly isLost = computed(() => isMissing(this.types()));
  readonly choices = computed(() => this.types().map(({ id, faultType }) => ({ value: id, text: faultType })));
  readonly chosenId = signal<number | undefined>(undefined);
  readonly written = signal<string | undefined>(undefined);
  readonly images: PhotoImage[] = [];
  /** It was sent, and no answer came: the backend may have it. */
  mayHaveArrived = false;
  readonly type = computed(() => {
    const id = this.chosenId() ?? (this.deviceFaultTypeId() || undefined);
    const types = this.types();
    return id === undefined && types.length === 1 ? types[0] : types.find((type) => type.id === id);
  });
  readonly text = computed(() => this.written() ?? this.description());

  readonly work = new BegunWork('handling', {
    read: () => {
      const { images, mayHaveArrived } = this;
      return { type: this.chosenId(), text: this.written(), images, mayHaveArrived };
    },
    take: ({ type, text, images, mayHaveArrived }) => {
      this.mayHaveArrived = mayHaveArrived;
      this.chosenId.set(type);
      this.written.set(text);
      this.images.push(...images);
    },
  });
  @ViewChild(PhotoComponent) private readonly photos!: PhotoComponent;
  private readonly deviceService = inject(DeviceService);
  private readonly basePageService = inject(BasePageService);

  ngOnInit(): void {
    void this.work.resume(this.deviceType(), this.events().join());
    this.loadTypes();
  }

  /** Does nothing once they are there. */
  loadTypes(): void {
    if (this.types().length) return;
    const kind = { deviceType: this.deviceType(), faultEventType: this.faultEventType() };
    this.deviceService.findFireFaultTypeList(kind).subscribe((types) => this.types.set(types));
  }

  /** Tells the user what is missing. */
  valid(): boolean {
    if (this.type()) return true;
    this.basePageService.incomplete('请选择异常类型');
    return false;
  }

  /** What a valid form holds, once its photos are uploaded; fails when one of them could not be. */
  async submit(): Promise<HandlingFormResult> {
    const { id } = this.type()!;
    const describe = this.text();
    const addresses = await this.photos.startUpload();
    return { id, describe, imgArr: addresses.join(';') };
  }
}

@NgModule({
  declarations: [ExceptionHandlingComponent],
  imports: [ComponentsModule, FormModule, PhotoModule],
  exports: [ExceptionHandlingComponent],
})
export class ExceptionHandlingModule {}
