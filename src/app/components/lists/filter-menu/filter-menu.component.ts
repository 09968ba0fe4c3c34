import { Component, ElementRef, EventEmitter, Input, NgModule, OnInit, Output, ViewChild, inject } from '@angular/core';
import { IonMenu } from '@ionic/angular';
import { UiModule } from '@app/components/ui/ui.module';

let count = 0;

/** Side menu with the filters of a list. Place it next to the screen's `ion-content`, and open it with `open()`. */
@Component({
  selector: 'app-filter-menu',
  templateUrl: 'filter-menu.component.html',
  styleUrl: 'filter-menu.component.scss',
  standalone: false,
})
export class FilterMenuComponent implements OnInit {
  @Input() menuId?: string;
  /** Whether a swipe from the edge of the screen also opens the menu. */
  @Input() swipes = false;
  @Output() readonly opened = new EventEmitter<void>();
  @Output() readonly cleared = new EventEmitter<void>();
  /** Emits when the user confirms the filters. */
  @Output() readonly applied = new EventEmitter<void>();
  contentId?: string;
  @ViewChild(IonMenu) private readonly menu?: IonMenu;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  ngOnInit(): void {
    const content = this.host.nativeElement.parentElement!.querySelector(':scope > ion-content')!;
    content.id ||= `filtered-${++count}`;
    this.contentId = content.id;
  }

  open(): void {
    void this.menu?.open();
  }

  close(): void {
    void this.menu?.close();
  }

  filterDone(): void {
    this.close();
    this.applied.emit();
  }
}

@NgModule({ declarations: [FilterMenuComponent], imports: [UiModule], exports: [FilterMenuComponent] })
export class FilterMenuModule {}
