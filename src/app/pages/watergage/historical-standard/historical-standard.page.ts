/*
 * Lists the range changes of the gauge whose id is in the route. The base class gets its loader
 * and criteria from here, and `rangesOf` turns a row into labelled texts according to the device
 * type in the route.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { fromHundredths } from '@app/services/hundredths';
import { DeviceType } from '@app/services/system.service';
import { RangeChange } from '@app/services/water-device';
import { WatergageService } from '@app/services/watergage.service';

interface Range {
  label: string;
  text: string;
}

/** Previous ranges of a gauge, newest first. */
@Component({
  selector: 'app-historical-standard',
  templateUrl: 'historical-standard.page.html',
  styleUrl: 'historical-standard.page.scss',
  standalone: false,
})
export class HistoricalStandardPage extends PagedListPage<RangeChange, { id: number }> {
  /** Loads all rows at once. */
  override readonly pageSize = 0;
  /**
   * Taken off the service as a bare function, so it must not rely on being called with the service
   * as `this`.
   */
  protected readonly fetch = inject(WatergageService).loadEditList;
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  /**
   * Field initialisers run in order, so `params` has to stand above this line.
   */
  private readonly deviceType = Number(this.params.get('deviceType'));

  rangesOf({ minValue, maxValue, minValue2, maxValue2, unit = '' }: RangeChange): Range[] {
    // A limit for which `fromHundredths` gives null or undefined is shown as "/".
    const range = (label: string, min?: number, max?: number) => ({
      label,
      text: `${fromHundredths(min) ?? '/'} - ${fromHundredths(max) ?? '/'} ${unit}`,
    });
    switch (this.deviceType) {
      // An end is listed only if its maximum is set and not 0: `maxValue2` 0 with `maxValue` 50
      // gives just the supply end.
      case DeviceType.bothWaterGage:
        return [
          ...(maxValue2 ? [range('系统端压力', minValue2, maxValue2)] : []),
          ...(maxValue ? [range('供水端压力', minValue, maxValue)] : []),
        ];
      case DeviceType.waterTank:
        return [range('液位', minValue, maxValue)];
      case DeviceType.waterGage:
        return [range('压力', minValue, maxValue)];
      default:
        return [];
    }
  }

  protected override criteria = () => ({ id: Number(this.params.get('id')) });
}
