import { Component, Input, NgModule, OnInit, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, chevronUp, ellipseOutline, removeCircle } from 'ionicons/icons';
import { Subscription } from 'rxjs';
import { connectionError } from '@app/services/request/http-error-handler';
import { isSuccess } from '@app/services/request/reply-envelope';
import { OverlayService } from '@app/services/overlay.service';
import { TaskService } from '@app/services/task.service';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { UiModule } from '@app/components/ui/ui.module';
import { PersonNode, PersonTree } from './person-tree';
import { TaskDepartmentComponent } from './task-department.component';

addIcons({ checkmarkCircle, chevronUp, ellipseOutline, removeCircle });

export interface PeopleChoice {
  selected: PersonNode[];
}

/** Lets the user choose people of the project; the way back takes the choice along. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the picker's own name
  selector: 'task-select-department',
  templateUrl: 'task-select-department.component.html',
  standalone: false,
})
export class TaskSelectDepartmentComponent implements OnInit {
  /** What the people are chosen as. */
  @Input() title = '执行人';
  @Input() placeholder = '请输入部门或姓名进行搜索';
  /** The ids of those chosen before: they are ticked again after each search. */
  @Input() data: number[] = [];
  query?: string;
  /** Absent until it is loaded. */
  tree?: PersonTree;
  /** Why there is none. */
  failure = '';
  private readonly taskService = inject(TaskService);
  private readonly overlays = inject(OverlayService);
  private load?: Subscription;

  ngOnInit(): void {
    this.loadUserTree();
  }

  /** People who can't be loaded now are no reason to forget the chosen ones. */
  loadUserTree(): void {
    this.failure = '';
    this.load?.unsubscribe();
    this.load = this.taskService.loadUserTree(this.query).subscribe((reply) => {
      if (isSuccess(reply)) this.tree = new PersonTree(reply.listObj ?? [], this.data);
      else this.failure = reply.msg || connectionError;
    });
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').toLowerCase();
    this.loadUserTree();
  }

  /** Who leaves before the people are there has not chosen anybody else. */
  selectSubmit(): void {
    const choice: PeopleChoice | undefined = this.tree && { selected: this.tree.selected };
    void this.overlays.close(choice);
  }
}

@NgModule({
  declarations: [TaskDepartmentComponent, TaskSelectDepartmentComponent],
  imports: [ComponentsModule, ModalHeaderModule, UiModule],
})
export class PersonTreeModule {}
