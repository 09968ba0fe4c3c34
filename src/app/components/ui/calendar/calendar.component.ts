/*
 * Lays out all selectable months once as positions in pixels, then creates the days only for those
 * near the visible area. Scrolling, the month picker and the first display all end in `render`,
 * which derives the shown months from the scroll position. A tap goes through `chooseDay`, and the
 * new range is both kept here and emitted to the parent.
 */
import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Input,
  NgZone,
  OnInit,
  Output,
  ViewChild,
  inject,
} from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { formatDate } from '@app/services/utilities';
import { WheelService } from '@app/components/ui/wheel/wheel.component';
import { RangeCalendarOptions, limitsOf, rangeCalendarOptions } from './calendar-options';
import {
  Day,
  DayRange,
  MonthPlace,
  chooseDay,
  daysOf,
  firstWeekday,
  headingHeight,
  layOutMonths,
  toDay,
  weekHeight,
} from './days';

addIcons({ chevronDown });

interface Month extends MonthPlace {
  heading: string;
  /**
   * Weekday of the first day, from 1 for Sunday to 7 for Saturday.
   */
  startsOn: number;
  days: Day[];
}

/** Months within this distance of the visible area are rendered, in pixels. */
const margin = 600;

/**
 * Scrolling calendar in which the user selects the first and last day of a period. Only renders the months near the visible
 * area.
 */
@Component({
  selector: 'app-calendar',
  templateUrl: 'calendar.component.html',
  styleUrl: 'calendar.component.scss',
  standalone: false,
})
export class CalendarComponent implements OnInit {
  @Input() options: RangeCalendarOptions = rangeCalendarOptions;
  @Input() range: DayRange = {};
  @Output() readonly rangeChange = new EventEmitter<DayRange>();
  @ViewChild('scroller', { static: true }) private readonly scroller!: ElementRef<HTMLElement>;

  readonly today = toDay(new Date());
  readonly sizes = { '--heading': `${headingHeight}px`, '--week': `${weekHeight}px` };
  height = 0;
  months: Month[] = [];
  /**
   * Inputs are not yet set here, so this uses the default options until `ngOnInit` calculates it
   * again.
   */
  limits = limitsOf(this.options);
  private places: MonthPlace[] = [];
  private readonly wheels = inject(WheelService);
  private readonly zone = inject(NgZone);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    this.limits = limitsOf(this.options);
    this.places = layOutMonths(this.limits.first, this.limits.last);
    this.height = this.places.reduce((sum, { height }) => sum + height, 0);
    // Outside Angular's zone, scroll and resize events don't start change detection for the whole
    // app.
    this.zone.runOutsideAngular(() => this.showOnceSized());
  }

  choose(day: Day): void {
    this.range = chooseDay(this.range, day);
    this.rangeChange.emit(this.range);
  }

  /**
   * A range of one day gets only `end`: `first` and `last` need a later end, so that nothing is
   * drawn towards a neighbouring day.
   */
  marks(day: Day): Record<string, boolean> {
    const { from, to } = this.range;
    return {
      today: day === this.today,
      end: day === from || day === to,
      first: day === from && !!to && to > from,
      last: day === to && !!from && to > from,
      within: !!from && !!to && day > from && day < to,
    };
  }

  async jump({ year, month }: MonthPlace): Promise<void> {
    const picked = await this.wheels.pickDate({
      format: 'YYYY-MM',
      value: `${year}-${month}`,
      min: this.limits.first.slice(0, 7),
      max: this.limits.last.slice(0, 7),
      monthNames: this.options.monthPickerFormat,
    });
    // Without a choice the calendar stays where it is. A picked "2026-05" is enough, because
    // `scrollTo` only reads year and month.
    if (picked) this.scrollTo(picked);
  }

  /** Waits until the dialog has opened, because it can't be scrolled before. */
  private showOnceSized(): void {
    const scroller = this.scroller.nativeElement;
    const sizes = new ResizeObserver(() => {
      if (!scroller.clientHeight) return;
      sizes.disconnect();
      this.scrollTo(this.range.from ?? this.today ?? '');
      scroller.addEventListener('scroll', () => this.render(), { passive: true });
    });
    sizes.observe(scroller);
    this.destroyRef.onDestroy(() => sizes.disconnect());
  }

  private scrollTo(day: Day): void {
    const [year, month] = day.split('-').map(Number);
    // Finds the last month that is not after the day. A day beyond the last month therefore shows
    // the last one, and a day before the first month scrolls to the top.
    const place = this.places.findLast((each) => each.year < year || (each.year === year && each.month <= month));
    this.scroller.nativeElement.scrollTop = place?.top ?? 0;
    this.render();
  }

  private render(): void {
    const { scrollTop, clientHeight } = this.scroller.nativeElement;
    // With `scrollTop` 1000 and a height of 500, this keeps months that end below 400 and start
    // above 2100.
    const near = this.places.filter(
      ({ top, height }) => top + height > scrollTop - margin && top < scrollTop + clientHeight + margin,
    );
    // The months near the view follow each other without gaps, so the same first position and the
    // same number mean the same months.
    if (near[0]?.top === this.months[0]?.top && near.length === this.months.length) return;
    this.months = near.map((place) => ({
      ...place,
      heading: this.headingOf(place),
      startsOn: firstWeekday(place.year, place.month) + 1,
      days: daysOf(place),
    }));
    // Needed because scroll events arrive outside Angular's zone, where nothing else would update
    // the view.
    this.changes.detectChanges();
  }

  private headingOf({ year, month }: MonthPlace): string {
    // `MMM` is replaced before formatting, so "MMM YYYY" becomes "5月 YYYY" for May. A format with
    // only `MM` is left as it is.
    return formatDate(new Date(year, month - 1, 1), this.options.monthFormat.replace('MMM', `${month}月`));
  }
}
