import { Component, Input, OnInit, inject } from '@angular/core';
import { TickNode, TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { CheckPointTreeRow } from '@app/services/check-point-tree';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { TaskService } from '@app/services/task.service';
import { TreeType, findChoices, nodesOf } from './check-point-nodes';

/** Modal to select check points. Closes with their ids, or without a value if the user cancels. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- keeps its name without the prefix `app`
  selector: 'task-select-device',
  templateUrl: 'task-select-device.component.html',
  standalone: false,
})
export class TaskSelectDeviceComponent implements OnInit {
  /** Ids of the check points selected before. */
  @Input() data: number[] = [];
  listType: TreeType = 'building';
  query = '';
  isLoading = false;
  /** All check points; undefined while loading. */
  private rows?: CheckPointTreeRow[];
  /** The trees that have been shown, by type. */
  private readonly nodes = new Map<TreeType, TickNode[]>();
  /** The trees that already show the current search results. */
  private readonly upToDate = new Set<TreeType>();
  private readonly building = new TickTree();
  /** Shares the selection with the other tree. */
  private readonly system = new TickTree(false, this.building.chosen);
  private readonly overlays = inject(OverlayService);
  private readonly taskService = inject(TaskService);

  get tree(): TickTree {
    return this[this.listType];
  }

  get isLoaded(): boolean {
    return !!this.rows;
  }

  get selectedCount(): number {
    return this.building.chosen().size;
  }

  ngOnInit(): void {
    this.loadDevices();
  }

  loadDevices(): void {
    this.isLoading = true;
    this.taskService.checkpointList().subscribe((rows) => {
      this.isLoading = false;
      if (isMissing(rows)) return;
      this.rows = rows;
      const known = new Set(this.data.length ? this.rows.map(({ c }) => c) : []);
      this.choose(this.data.filter((id) => known.has(id)));
      this.updateTrees();
    });
  }

  changeList(listType: TreeType): void {
    this.listType = listType;
    this.show();
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').trim().toLowerCase();
    this.updateTrees();
  }

  reset(): void {
    this.choose([]);
    this.updateTrees();
  }

  done(): void {
    void this.overlays.close([...this.building.chosen().keys()]);
  }

  close(): void {
    void this.overlays.close();
  }

  private choose(ids: number[]): void {
    this.building.chosen.set(new Map(ids.map((id) => [id, undefined])));
  }

  private updateTrees(): void {
    this.upToDate.clear();
    this.show();
  }

  /** Updates the current tree. Search results are expanded. */
  private show(): void {
    const { rows, listType, query } = this;
    if (!rows || this.upToDate.has(listType)) return;
    const nodes = this.nodes.get(listType) ?? nodesOf(rows, listType);
    this.nodes.set(listType, nodes);
    this.tree.show(query ? findChoices(nodes, query) : nodes, !!query);
    this.upToDate.add(listType);
  }
}
