import { Component, Injectable, Input, NgModule, OnInit, inject } from '@angular/core';
import { IonPicker, IonPickerColumn, IonPickerColumnOption } from '@ionic/angular';
import { OverlayService } from '@app/services/overlay.service';
import { DateWheelOptions, dateColumns, formatParts, partsOf } from './date-columns';

export interface WheelOption {
  text: string;
  value: number;
}

export interface WheelColumn {
  label?: string;
  options: WheelOption[];
}

/** Picker with several columns. Their options can depend on the selection, like the number of days in a month. */
@Component({ selector: 'app-wheel', templateUrl: 'wheel.component.html', styleUrl: 'wheel.component.scss', standalone: false })
export class WheelComponent implements OnInit {
  @Input({ required: true }) columnsFor!: (chosen: number[]) => WheelColumn[];
  @Input() chosen: number[] = [];
  columns: WheelColumn[] = [];
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.settle([...this.chosen]);
  }

  choose(column: number, value: unknown): void {
    if (value !== this.chosen[column]) this.settle(this.chosen.with(column, Number(value)));
  }

  close(selection?: number[]): void {
    void this.overlays.close(selection);
  }

  /** Replaces values that are no longer available by the nearest available ones. */
  private settle(chosen: number[]): void {
    this.columns = this.columnsFor(chosen);
    this.chosen = this.columns.map(({ options }, index) => {
      const wanted = chosen[index] ?? options[0].value;
      return options.reduce(
        (best, { value }) => (Math.abs(value - wanted) < Math.abs(best - wanted) ? value : best),
        options[0].value,
      );
    });
  }
}

@NgModule({ declarations: [WheelComponent], imports: [IonPicker, IonPickerColumn, IonPickerColumnOption] })
export class WheelModule {}

/** Opens pickers at the bottom of the screen. They resolve to undefined if the user cancels. */
@Injectable({ providedIn: 'root' })
export class WheelService {
  private readonly overlays = inject(OverlayService);

  /** Lets the user select one value per column. */
  choose(columnsFor: (chosen: number[]) => WheelColumn[], chosen: number[] = []): Promise<number[] | undefined> {
    return this.overlays.sheet<number[]>(WheelComponent, { columnsFor, chosen });
  }

  /** Lets the user select a date or time. Resolves to a string in the given format. */
  async pickDate(options: DateWheelOptions): Promise<string | undefined> {
    const parts = await this.choose(
      (chosen) => dateColumns(chosen, options),
      partsOf(options.value || new Date(), options.format),
    );
    return parts && formatParts(parts, options.format);
  }
}
