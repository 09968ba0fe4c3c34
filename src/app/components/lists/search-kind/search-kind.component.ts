import { Component, EventEmitter, Input, Output, ViewChild, inject } from '@angular/core';
import { IonSearchbar } from '@ionic/angular';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { SearchKind } from '@app/kinds/device-kind';
import { OverlayService } from '@app/services/overlay.service';

/** A search field whose text is looked for in one thing at a time; which that is, is chosen beside it. */
@Component({
  selector: 'app-search-kind',
  templateUrl: 'search-kind.component.html',
  styleUrl: 'search-kind.component.scss',
  standalone: false,
})
export class SearchKindComponent {
  @Input({ required: true }) kinds: readonly SearchKind[] = [];
  @Input({ required: true }) kind!: SearchKind;
  /** Stands in the empty field, where that does not just ask for the kind. */
  @Input() placeholder?: string;
  /** Another kind takes the text away; else it alone searches nothing, and holds from the next search on. */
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
