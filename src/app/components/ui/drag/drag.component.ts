import { Component, EventEmitter, HostBinding, Input, Output, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { DragService } from '@app/services/drag.service';
import { EventsService } from '@app/services/events.service';
import { HomeService } from '@app/services/home.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Missing, isMissing } from '@app/services/request/readers';

const columns = 4;
const mostRows = 4;
/** Id of the link to the page with all apps, which is not counted as a shortcut. */
const allApps = 26;

/** Height of the list in rem. Further rows are scrolled. */
export const dragHeight = (rows: number): number => 5.6 + 7.2 * Math.min(rows, mostRows);

/** List of the shortcuts on the user's home page, which can be added and removed. */
@Component({ selector: 'app-drag', templateUrl: 'drag.component.html', styleUrl: 'drag.component.scss', standalone: false })
export class DragComponent {
  /** Emits after a shortcut was added or removed. */
  @Output() readonly changeApp = new EventEmitter<void>();
  shown: number[] = [];
  chosen: ReadonlySet<number> = new Set();
  @HostBinding('style.height.rem') protected height = dragHeight(0);

  private ids: number[] = [];
  private readonly dragService = inject(DragService);
  private readonly eventsService = inject(EventsService);
  private readonly basePageService = inject(BasePageService);
  private readonly homeService = inject(HomeService);
  private readonly orders = inject(Orders);
  private readonly saving = new OneAtATime();

  /** The array of the parent component. It is changed in place. */
  @Input() set data(ids: number[]) {
    this.ids = ids;
    this.update();
  }

  addItem(id: number): void {
    this.ids.push(id);
    this.update();
    this.changeApp.emit();
  }

  deleteItem(id: number): void {
    const place = this.ids.indexOf(id);
    if (place < 0) return;
    if (this.ids.length === 1) {
      void this.basePageService.toast({ message: '最少保留1个应用' });
      return;
    }
    this.ids.splice(place, 1);
    this.update();
    this.changeApp.emit();
  }

  submit(): Promise<void> {
    return this.saving.run(async () => {
      const back = this.basePageService.wayBack();
      const content = this.shown.join();
      const arrived = () => this.isStored(content);
      const order = { done: '提交成功', isRepeatable: true, isUpdate: true, arrived };
      if (!(await this.orders.send(this.dragService.saveHomeData(content), order))) return;
      this.eventsService.publish('home:refresh');
      back();
    });
  }

  private isStored(modules: string): Observable<boolean | Missing> {
    const stored = this.homeService.loadHomeModule();
    return stored.pipe(map((home) => (isMissing(home) ? home : home?.appHomeModule === modules)));
  }

  private update(): void {
    this.shown = this.ids.filter((id) => id !== allApps);
    this.chosen = new Set(this.shown);
    const rows = Math.ceil(this.ids.length / columns);
    this.height = dragHeight(rows);
    this.eventsService.publish('currentRow', rows);
  }
}
