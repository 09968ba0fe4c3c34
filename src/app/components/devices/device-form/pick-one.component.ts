import { Component, Injectable, Input, OnInit, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';

interface Identified {
  id: number | string;
}

interface Choice extends Identified {
  text: string;
  /** Code of a check point, to distinguish those with the same name. Undefined if `text` already contains it. */
  code?: string;
  row: unknown;
}

/** Full-screen list in which the user selects a row by tapping it. */
@Component({
  selector: 'app-select-page',
  templateUrl: 'pick-one.component.html',
  standalone: false,
})
export class SelectPage implements OnInit {
  /** Name of the things to select from, used in the title. */
  @Input({ required: true }) name = '';
  @Input({ required: true }) source!: Observable<Choice[]>;
  /** Id of the row that is selected initially. */
  @Input() selectId?: number | string;
  choices?: Choice[];
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.choices = undefined;
    this.source.subscribe((choices) => (this.choices = choices));
  }

  close(row?: unknown): void {
    void this.overlays.close(row);
  }
}

@Injectable({ providedIn: 'root' })
export class PickOneService {
  private readonly overlays = inject(OverlayService);

  /** Lets the user select one row. Resolves to undefined if the user goes back. */
  pick<T extends Identified>(
    name: string,
    rows: Observable<T[]>,
    textOf: (row: T) => string,
    chosen?: Identified,
    isOffered: (row: T) => boolean = () => true,
  ): Promise<T | undefined> {
    const choiceOf = (row: T & { qrNo?: string }): Choice => {
      const text = textOf(row) || '-';
      return { id: row.id, text, code: text.includes(row.qrNo ?? '') ? undefined : row.qrNo, row };
    };
    const source = rows.pipe(map((found) => found.filter(isOffered).map(choiceOf)));
    return this.overlays.modal<T, SelectPage>(SelectPage, { name, source, selectId: chosen?.id });
  }
}
