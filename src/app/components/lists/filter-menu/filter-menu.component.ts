import { Component, ElementRef, EventEmitter, Input, NgModule, OnInit, Output, ViewChild, inject } from '@angular/core';
import { IonMenu } from '@ionic/angular';
import { UiModule } from '@app/components/ui/ui.module';

let count = 0;

/**
 * Side menu with the filters of a list. Place it next to the screen's `ion-content`, and open it with `open()`. The menu is
 * created when the browser is idle, so that the list appears earlier.
 */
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
  /** Whether the menu must open as soon as it is created. */
  private isWaiting = false;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  ngOnInit(): void {
    const screen = this.host.nativeElement.parentElement!;
    const content = screen.querySelector(':scope > ion-content')!;
    content.id ||= `filtered-${++count}`;
    this.contentId = content.id;
    // Bindings of a screen are not updated while another one covers it.
    screen.addEventListener('ionViewWillLeave', () => this.allowSwipes(false));
    screen.addEventListener('ionViewWillEnter', () => this.allowSwipes(this.swipes));
  }

  open(): void {
    if (this.menu) void this.menu.open();
    else this.isWaiting = true;
  }

  /** Called when Ionic has created the menu, and after changes of its state. */
  protected openIfWaiting(): void {
    if (this.isWaiting) void this.menu?.open();
    this.isWaiting = false;
  }

  close(): void {
    this.isWaiting = false;
    void this.menu?.close();
  }

  filterDone(): void {
    this.close();
    this.applied.emit();
  }

  private allowSwipes(areAllowed: boolean): void {
    if (this.menu) this.menu.swipeGesture = areAllowed;
  }
}

@NgModule({ declarations: [FilterMenuComponent], imports: [UiModule], exports: [FilterMenuComponent] })
export class FilterMenuModule {}
