/*
 * Handles several selected events with one form. The events come from the list held by
 * HandlingKinds if it matches the ids in the URL, otherwise they are requested one by one. Either
 * the complete selection goes to the base class for submission or nothing does.
 */
import { Component, OnInit, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { AlarmEvent } from '@app/services/alarm-event';
import { isMissing, rowsOf } from '@app/services/request/readers';
import { HandlingPage } from '../handling-page';

/** Form to handle several events of one kind together. */
@Component({ selector: 'app-exception-handling-page', templateUrl: 'exception-handling.page.html', standalone: false })
export class ExceptionHandlingPage extends HandlingPage implements OnInit {
  readonly deviceType = this.numberOf('deviceType');
  /**
   * The ids arrive as one parameter: "1,2" becomes [1, 2].
   */
  readonly selected = (this.route.paramMap.get('selected') ?? '').split(',').map(Number);
  readonly eventTypeDesc = this.route.paramMap.get('eventTypeDesc') ?? '';
  /** Time of the previous handling of the first event. */
  previousTime?: string;
  private readonly kinds = inject(HandlingKinds);
  /**
   * `kinds` and `deviceType` must be initialised above this line.
   */
  override readonly kind = this.kinds.of(this.deviceType);
  private readonly listed = this.kinds.deviceArr;

  async ngOnInit(): Promise<void> {
    const [event] = this.listed;
    // Needs the list in memory; if it is empty, the time stays undefined.
    if (event) this.previousTime = (await this.recordsOf(event)).at(0)?.createTime;
  }

  doRefresh({ target }: GestureEvent): void {
    this.form?.loadTypes();
    // No events are loaded here, so the gesture can end at once.
    target.complete();
  }

  /** Returns the events of the list that opened the screen. After a reload of the app, requests them by their ids. */
  protected async findEvents(): Promise<AlarmEvent[]> {
    const ids = new Set(this.selected);
    // Equal length alone could hide a different selection. For example, ids 1 and 2 in the URL
    // with only event 7 in the list lead to a request for both.
    if (this.listed.length === ids.size && this.listed.every(({ id }) => ids.has(id))) return this.listed;
    const loading = this.selected.map((id) => firstValueFrom(this.kind!.findEvent(id)));
    const found = await this.basePageService.whileLoading(Promise.all(loading));
    const missing = found.find(isMissing);
    // A reply may hold other rows too, so those outside the selection are dropped.
    const events = found.flatMap(rowsOf).filter(({ id }) => ids.has(id));
    if (missing) await this.basePageService.toast({ message: missing.why });
    else if (events.length < ids.size) await this.basePageService.toast({ message: '请返回列表重新选择事件' });
    // A partial result counts as none, so that the user never handles fewer events than were
    // selected.
    return missing || events.length < ids.size ? [] : events;
  }
}
