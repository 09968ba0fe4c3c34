import { Component, Injectable, Input, OnInit, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';

interface Identified {
  id: number;
}

interface Choice extends Identified {
  text: string;
  row: unknown;
}

/** Full-screen list in which a tap on a row chooses it. */
@Component({
  selector: 'app-select-page',
  templateUrl: 'pick-one.component.html',
  styleUrl: 'pick-one.component.scss',
  standalone: false,
})
export class SelectPage implements OnInit {
  /** What is chosen. */
  @Input({ required: true }) name = '';
  @Input({ required: true }) source!: Observable<Choice[]>;
  /** The ID of what was chosen before. */
  @Input() selectId?: number;
  choices: Choice[] = [];
  dataLoaded = false;
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.source.subscribe((choices) => {
      this.choices = choices;
      this.dataLoaded = true;
    });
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
    chosen?: T,
  ): Promise<T | undefined> {
    const source = rows.pipe(map((found) => found.map((row) => ({ id: row.id, text: textOf(row), row }))));
    return this.overlays.modal<T, SelectPage>(SelectPage, { name, source, selectId: chosen?.id });
  }
}
