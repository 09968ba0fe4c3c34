import { Component, Injectable, Input, OnInit, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';

interface Identified {
  id: number | string;
}

interface Choice extends Identified {
  text: string;
  /** The code of a check point, where the text does not hold it: several may have the same name. */
  code?: string;
  row: unknown;
}

/** Full-screen list in which a tap on a row chooses it. */
@Component({
  selector: 'app-select-page',
  templateUrl: 'pick-one.component.html',
  standalone: false,
})
export class SelectPage implements OnInit {
  /** What is chosen. */
  @Input({ required: true }) name = '';
  @Input({ required: true }) source!: Observable<Choice[]>;
  /** The ID of what was chosen before. */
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

  /** Lets the user pick one row; answers with nothing when he leaves without. */
  pick<T extends Identified>(
    name: string,
    rows: Observable<T[]>,
    textOf: (row: T) => string,
    chosen?: Identified,
    isOffered: (row: T) => boolean = () => true,
  ): Promise<T | undefined> {
    const choiceOf = (row: T & { qrNo?: string }): Choice => {
      const text = textOf(row);
      return { id: row.id, text, code: text.includes(row.qrNo ?? '') ? undefined : row.qrNo, row };
    };
    const source = rows.pipe(map((found) => found.filter(isOffered).map(choiceOf)));
    return this.overlays.modal<T, SelectPage>(SelectPage, { name, source, selectId: chosen?.id });
  }
}
