import { Directive, Input, OnDestroy, OnInit, inject } from '@angular/core';
import { Observable, Subscription, switchMap, timer } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';
import { TickNode, TickTree, narrow, without } from '@app/components/ui/tick-tree/tick-tree';

/** The backend is asked once the user pauses for this long, in milliseconds. */
const pause = 300;

/** The buttons at the foot: `done` answers with the choice. */
export interface PickerButtons {
  otherText: string;
  other: () => void;
  doneText: string;
}

/** Lets the user choose people of the project. Where they come from, and what the choice is answered as, differs. */
@Directive()
export abstract class PeoplePicker<P> implements OnInit, OnDestroy {
  /** What the people are chosen as. */
  @Input() title = '执行人';
  @Input() placeholder = '请输入部门或姓名进行搜索';
  query = '';
  /** People were there once: only now can they be chosen, and those chosen before be given up. */
  isLoaded = false;
  abstract readonly tree: TickTree<P>;

  protected readonly overlays = inject(OverlayService);
  private everybody: TickNode<P>[] = [];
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

  /** Those chosen before. */
  protected abstract get chosenIds(): number[];

  /** The way back. */
  abstract leave(): void;
  abstract done(): void;
  /** Gives nothing when the backend did not say who there is. */
  protected abstract find(query: string): Observable<TickNode<P>[] | undefined>;

  ngOnInit(): void {
    this.loadPeople();
  }

  ngOnDestroy(): void {
    this.load?.unsubscribe();
  }

  loadPeople(): void {
    this.load = this.find('').subscribe((people) => people && this.begin(people));
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').toLowerCase();
    if (this.isLoaded) this.narrow();
    else if (!this.isLoading) this.loadPeople();
  }

  private begin(people: TickNode<P>[]): void {
    this.everybody = people;
    this.isLoaded = true;
    this.tree.show(people);
    this.tree.choose(this.chosenIds);
    if (this.query) this.narrow();
  }

  /**
   * Shows at once whom it knows by that name. Whom the backend finds besides comes below: the user may be ticking somebody,
   * whose row must neither move nor be drawn anew.
   */
  private narrow(): void {
    const { query } = this;
    this.load?.unsubscribe();
    if (!query) return this.tree.show(this.everybody);
    const known = narrow(this.everybody, query);
    this.tree.show(known, true);
    this.load = timer(pause)
      .pipe(switchMap(() => this.find(query)))
      .subscribe((people) => people && this.tree.add(without(people, known)));
  }
}
