import { EventFilter, StateChip } from '@app/kinds/device-kind';
import { EventQuery } from '@app/services/alarm-event';

/** One filter with its chips and their selection. Initially, the chip for "all" is selected if there is one. */
export class ChipGroup {
  readonly name: string;
  readonly onlyWith?: string;
  readonly isApart: boolean;
  chips: readonly StateChip[];
  /** Selected chips by text. They stay selected even if `chips` is replaced. */
  private chosen = new Map<string, StateChip>();
  private wasReset = false;

  constructor(private readonly filter: EventFilter) {
    this.name = filter.name;
    this.onlyWith = filter.onlyWith;
    this.isApart = Boolean(filter.appliesImmediately);
    this.chips = filter.chips;
    this.set(filter.several?.first);
  }

  /** Request fields of the selected chips. If several are selected, their values are combined in arrays. */
  get query(): EventQuery {
    const query: EventQuery = this.wasReset ? { ...this.filter.unset } : {};
    for (const { filter = {} } of this.chosen.values()) {
      for (const [field, value] of Object.entries(filter)) {
        query[field] = Array.isArray(value) ? [(query[field] as number[]) ?? [], value].flat() : value;
      }
    }
    return query;
  }

  /** Texts of the selected chips. Empty if the selection is the initial one. */
  get summary(): string[] {
    const { first } = this.filter.several ?? {};
    if (first?.length === this.chosen.size && first.every((text) => this.chosen.has(text))) return [];
    return [...this.chosen.values()].flatMap(({ text, filter }) => (filter ? text : []));
  }

  has({ text }: StateChip): boolean {
    return this.chosen.has(text);
  }

  choose(chip: StateChip): void {
    if (!this.filter.several) this.chosen.clear();
    if (!this.chosen.delete(chip.text)) this.chosen.set(chip.text, chip);
  }

  reset(): void {
    this.set(this.filter.several?.reset);
    this.wasReset = true;
  }

  set(names?: readonly string[]): void {
    const chips = this.chips.filter(({ text, filter }) => (names ? names.includes(text) : !filter));
    this.chosen = new Map(chips.map((chip) => [chip.text, chip]));
  }
}
