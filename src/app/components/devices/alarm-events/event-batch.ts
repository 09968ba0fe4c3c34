/*
 * Keeps the state of handling several events at once, from selecting rows to opening the page that
 * handles them. `dealWith` starts the selection, `cancel` ends and clears it, and `done` checks
 * the selected rows before it navigates.
 */
import { inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { Selection } from '@app/components/lists/selection';
import { KindHandling } from '@app/kinds/device-kind';
import { AlarmEvent } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { isHandled } from './alarm-events';

/** Selection of events in a list that the user wants to handle together. */
export class EventBatch<E extends AlarmEvent> {
  /** Whether the user is selecting events. If so, tapping an event does not open it. */
  processing = false;
  readonly selection = new Selection<E>();
  /**
   * These `inject` calls run during construction, so an `EventBatch` can only be created in an
   * injection context, such as a field initializer of a component.
   */
  private readonly kinds = inject(HandlingKinds);
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);

  constructor(private readonly handling: KindHandling) {}

  /**
   * With an empty list there is nothing to select, so the mode stays off or is turned off.
   */
  dealWith(rows: readonly E[]): void {
    this.processing = rows.length > 0;
  }

  cancel(): void {
    this.processing = false;
    this.selection.clear();
  }

  /**
   * The order of the checks matters: `goDealWithPage` needs at least one row and one common type.
   * Rows with the types 3, 3 and 5 form a set of two and are refused. Events that are already
   * handled only lead to a question.
   */
  async done(): Promise<void> {
    const { rows } = this.selection;
    if (!rows.length) return this.basePageService.toast({ message: '请先选择所需操作项！' });
    if (new Set(rows.map(({ faultEventType }) => faultEventType)).size > 1) {
      return this.basePageService.toast({ message: '操作失败！请先勾选同一种事件类型再进行批量处理！' });
    }
    if (!rows.some((row) => isHandled(this.handling, row))) return this.goDealWithPage();
    const message = '您选择的事件中包含已处理事件，请确认是否需要继续处理？';
    await this.basePageService.alertCancel({ message }, () => this.goDealWithPage());
  }

  /**
   * The first row can speak for the whole selection, because `done` has ensured that
   * `faultEventType` is the same in all rows.
   */
  private goDealWithPage(): void {
    const { rows, ids } = this.selection;
    const [{ faultEventType, eventTypeDesc = '' }] = rows;
    // Handed over through the shared service before navigating; the route itself carries just the
    // joined ids, such as '4,7', and the type.
    this.kinds.deviceArr = rows;
    const params = { deviceType: this.handling.code, selected: ids.join(), faultEventType, eventTypeDesc };
    void this.navigation.navigateForward(['/exception-handling', params]);
  }
}
