import { Directive, Input, OnDestroy, OnInit, inject } from '@angular/core';
import { Observable, Subscription, switchMap, timer } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';
import { TickNode, TickTree, excludeNodes, filterNodes } from '@app/components/ui/tick-tree/tick-tree';

/** A search request is sent when the user has not typed for this time, in ms. */
const pause = 300;

/** Buttons in the footer. `doneText` is the label of the button that confirms the selection. */
export interface PickerButtons {
  otherText: string;
  other: () => void;
  doneText: string;
}

/** Base class of modals in which the user selects people. Subclasses load the people and return the selection. */
@Directive()
export abstract class PeoplePicker<P> implements OnInit, OnDestroy {
  /** Role of the selected people, used in the title. */
  @Input() title = '执行人';
  @Input() placeholder = '请输入部门或姓名进行搜索';
  query = '';
  /** Whether the people have been loaded. Before, the selection can't be changed. */
  isLoaded = false;
  /** Number of people, also while a search shows only some of them. */
  total = 0;
  abstract readonly tree: TickTree<P>;

  protected readonly overlays = inject(OverlayService);
  private allPeople: TickNode<P>[] = [];
  private load?: Subscription;

  get heading(): string | undefined {
    return undefined;
  }

  get buttons(): PickerButtons | undefined {
    return undefined;
  }

  get isLoading(): boolean {
    return this.load?.closed === false;
  }

  get selected(): P[] {
    return [...this.tree.chosen().values()];
  }

  /** Ids of the people who are selected initially. */
  protected abstract get chosenIds(): number[];

  /** Called when the user taps the back button. */
  abstract leave(): void;
  abstract done(): void;
  /** Loads the people that match `query`. Emits undefined if the request fails. */
  protected abstract find(query: string): Observable<TickNode<P>[] | undefined>;

  ngOnInit(): void {
    this.loadPeople();
  }

  ngOnDestroy(): void {
    this.load?.unsubscribe();
  }

  loadPeople(): void {
    this.load = this.find('').subscribe((people) => people && this.showPeople(people));
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').toLowerCase();
    if (this.isLoaded) this.filterPeople();
    else if (!this.isLoading) this.loadPeople();
  }

  private showPeople(people: TickNode<P>[]): void {
    this.allPeople = people;
    this.isLoaded = true;
    this.tree.show(people);
    this.total = this.tree.total();
    this.tree.choose(this.chosenIds);
    if (this.query) this.filterPeople();
  }

  /**
   * Shows matches among the loaded people at once, then adds those that the backend finds. Rows that are already visible don't
   * move, because the user may be about to tap one.
   */
  private filterPeople(): void {
    const { query } = this;
    this.load?.unsubscribe();
    if (!query) return this.tree.show(this.allPeople);
    const known = filterNodes(this.allPeople, query);
    this.tree.show(known, true);
    this.load = timer(pause)
      .pipe(switchMap(() => this.find(query)))
      .subscribe((people) => people && this.tree.add(excludeNodes(people, known)));
  }
}
