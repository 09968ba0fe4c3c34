import { Component, inject } from '@angular/core';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { AlarmEvent } from '@app/services/alarm-event';
import { HandlingPage } from '../handling-page';

/** Several events of one kind, handled together. */
@Component({ selector: 'app-exception-handling-page', templateUrl: 'exception-handling.page.html', standalone: false })
export class ExceptionHandlingPage extends HandlingPage {
  readonly deviceType = this.numberOf('deviceType');
  readonly selected = (this.route.paramMap.get('selected') ?? '').split(',').map(Number);
  readonly eventTypeDesc = this.route.paramMap.get('eventTypeDesc') ?? '';
  private readonly kinds = inject(HandlingKinds);
  override readonly kind = this.kinds.of(this.deviceType);

  doRefresh({ target }: GestureEvent): void {
    this.form?.loadTypes();
    target.complete();
  }

  /** Those that the list handed over, if they are the ones that this screen names: it may have been opened without the list. */
  protected async findEvents(): Promise<AlarmEvent[]> {
    const events = this.kinds.deviceArr;
    if (events.map(({ id }) => id).join() === this.selected.join()) return events;
    await this.basePageService.toast({ message: '请返回列表重新选择事件' });
    return [];
  }
}
