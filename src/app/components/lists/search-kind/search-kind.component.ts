import { Component, EventEmitter, Input, Output, ViewChild, inject } from '@angular/core';
import { IonSearchbar } from '@ionic/angular';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { SearchKind } from '@app/kinds/device-kind';
import { OverlayService } from '@app/services/overlay.service';

/** Search box with a menu that selects the field to search in. */
@Component({
  selector: 'app-search-kind',
  templateUrl: 'search-kind.component.html',
  styleUrl: 'search-kind.component.scss',
  standalone: false,
})
export class SearchKindComponent {
  @Input({ required: true }) kinds: readonly SearchKind[] = [];
  @Input({ required: true }) kind!: SearchKind;
  /** Placeholder of the search box; by default, it contains the name of the field. */
  @Input() placeholder?: string;
  /** Whether selecting another field clears the search text. Otherwise, the field is used from the next search on. */
  @Input() empties?: boolean;
  @Output() readonly kindChange = new EventEmitter<SearchKind>();
  @Output() readonly searched = new EventEmitter<Event>();
  @ViewChild(IonSearchbar) private readonly field!: IonSearchbar;
  private readonly overlays = inject(OverlayService);

  async showSearchSelect(event: Event): Promise<void> {
    const btns = [...this.kinds];
    const chosen = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    const kind = this.kinds.find(({ eve }) => eve === chosen);
    if (!kind) return;
    this.kindChange.emit(kind);
    if (!this.empties || !this.field.value) return;
    this.field.value = '';
    this.searched.emit({ target: this.field } as unknown as Event);
  }
}
