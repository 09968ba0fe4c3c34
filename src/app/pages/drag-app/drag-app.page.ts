/*
 * Lets the user add, remove and arrange the modules of the home page. The loaded ids are kept as
 * an array, as text to detect unsaved changes, and as a set that marks the chosen ones. Changes go
 * through the drag component, and the set follows the array only when markChosen runs.
 */
import { Component, OnDestroy, OnInit, ViewChild, inject } from '@angular/core';
import { DragComponent, dragHeight } from '@app/components/ui/drag/drag.component';
import { isOffered } from '@app/services/app-catalogue';
import { EventsService } from '@app/services/events.service';
import { HomeService } from '@app/services/home.service';
import { isMissing } from '@app/services/request/readers';
import { holdWork } from '@app/services/unsaved-work';

/** Form to select and arrange the modules on the home page. */
@Component({ selector: 'app-drag-app', templateUrl: 'drag-app.page.html', styleUrl: 'drag-app.page.scss', standalone: false })
export class DragAppPage implements OnInit, OnDestroy {
  readonly commonModules = [14, 16, 29, 13, 15, 1, 21].filter(isOffered);
  readonly solutions = [4, 10, 11, 9, 8, 28, 20, 31, 6].filter(isOffered);
  /** Undefined until loaded, so that a list that could not be loaded is not overwritten. */
  modules?: number[];
  chosen: ReadonlySet<number> = new Set();
  failed = false;
  top = 0;
  @ViewChild(DragComponent) drag?: DragComponent;
  /** The modules as they were loaded, to detect changes. */
  private stored = String(this.modules);
  private readonly homeService = inject(HomeService);
  private readonly rows = inject(EventsService).subscribe<number>('currentRow', (rows) => (this.top = dragHeight(rows)));

  constructor() {
    // The order counts as well: [4, 6] differs from a stored '6,4'. Before loading, both sides are
    // 'undefined', so nothing is unsaved.
    holdWork(() => String(this.modules) !== this.stored);
  }

  ngOnInit(): void {
    this.loadModules();
  }

  loadModules(): void {
    this.failed = false;
    this.homeService.loadHomeModule().subscribe((data) => {
      this.failed = isMissing(data);
      if (isMissing(data)) return;
      // '13,26,6' becomes [13, 26, 6]. Empty text is handled apart, because splitting it would
      // give [0].
      this.modules = data?.appHomeModule ? data.appHomeModule.split(',').map(Number) : [];
      this.stored = String(this.modules);
      this.markChosen();
    });
  }

  ngOnDestroy(): void {
    this.rows.unsubscribe();
  }

  toggle(id: number): void {
    // Does nothing until the drag component is rendered.
    if (this.chosen.has(id)) this.drag?.deleteItem(id);
    else this.drag?.addItem(id);
  }

  markChosen(): void {
    this.chosen = new Set(this.modules);
  }
}
