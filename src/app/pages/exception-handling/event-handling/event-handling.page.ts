/*
 * Loads one event by the id in the URL, shows its facts and lets the base class submit its
 * handling. The kind of device, found from the route, decides how the event is requested and which
 * facts are listed. Loading the event and loading its newest handling run independently, on
 * opening and on each refresh. `show` keeps `device` and `facts` in step.
 */
import { Component, OnInit, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { Fact, HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { AlarmEvent, HandlingRecord } from '@app/services/alarm-event';
import { isMissing, rowsOf } from '@app/services/request/readers';
import { HandlingPage } from '../handling-page';

/** Form to handle a single event of any kind of device. */
@Component({
  selector: 'app-event-handling',
  templateUrl: 'event-handling.page.html',
  styleUrl: 'event-handling.page.scss',
  standalone: false,
})
export class EventHandlingPage extends HandlingPage implements OnInit {
  /**
   * Must stay above `ownId`, since the kind supplies the name of that parameter. `route` is set by
   * the base class and therefore ready here.
   */
  override readonly kind = inject(HandlingKinds).ofPage(this.route.parent?.routeConfig?.path);
  readonly id = this.numberOf('id');
  readonly deviceId = this.numberOf('deviceId');
  readonly ownId = this.numberOf(this.kind.ownId);
  /** The latest handling of the event, whose text is the initial text of the form. */
  fault?: HandlingRecord;
  facts: Fact[] = [];
  /** The event as the only element, [] if it no longer exists, a `Missing` after an error, undefined while loading. */
  found?: AlarmEvent[];
  private readonly navigation = inject(NavController);

  /**
   * False while loading and after an error, so the event counts as gone only when a reply arrived
   * without it.
   */
  get isGone(): boolean {
    return !this.device && this.found?.length === 0 && !isMissing(this.found);
  }

  ngOnInit(): void {
    void this.loadEventDetail();
    void this.loadDevice();
  }

  doRefresh({ target }: GestureEvent): void {
    this.form?.loadTypes();
    void this.loadEventDetail();
    // `finally` ends the refresh gesture even if loading fails. The gesture doesn't wait for the
    // handling record.
    void this.loadDevice().finally(() => target.complete());
  }

  async loadDevice(): Promise<void> {
    // Back to the loading state, so that an earlier result isn't taken for the new one.
    this.found = undefined;
    const rows = rowsOf(await firstValueFrom(this.kind.findEvent(this.id)));
    this.found = rows.filter(({ id }) => id === this.id);
    // After an error the event shown before stays. An empty reply, in contrast, clears it, because
    // `at(0)` is then undefined.
    if (!isMissing(rows)) this.show(this.found.at(0));
  }

  openHistory(): void {
    const { kind, device, deviceId, id, ownId } = this;
    // The kind may derive the record type from the event. Without a loaded event or such a
    // function, its general code is used.
    const deviceType = (device && kind.recordType?.(device)) ?? kind.code;
    void this.navigation.navigateForward(['/handling-records', { deviceType, deviceId, eventId: id, id: ownId }]);
  }

  protected async findEvents(): Promise<AlarmEvent[]> {
    // Submitting may come before the event is loaded or after a failed attempt, so a missing event
    // is requested once more here.
    if (!this.device) await this.basePageService.whileLoading(this.loadDevice());
    // Read after the wait above, as loading replaces `device` and `found`. An id of 0 means that
    // the URL has none, and then the id of the event is kept.
    const { device, found, deviceId, ownId, kind } = this;
    if (!device && isMissing(found)) void this.basePageService.toast({ message: found.why, duration: 2000 });
    // The ids in the URL override the ids of the event.
    return device ? [{ ...device, ...(deviceId && { deviceId }), ...(ownId && { [kind.ownId]: ownId }) }] : [];
  }

  private async loadEventDetail(): Promise<void> {
    // The records arrive newest first, so the first is the latest. `this` serves as the device,
    // because it has `deviceId` and `ownId`. Without records, `fault` becomes undefined.
    const [newest] = await this.findRecords(this.id, this);
    this.fault = newest;
  }

  private show(event: AlarmEvent | undefined): void {
    this.device = event;
    this.facts = event ? this.factsOf(event) : [];
  }

  private factsOf(event: AlarmEvent): Fact[] {
    const { createTime, recoverTime, eventTypeDesc } = event;
    const { facts, place } = this.kind;
    // Times and place appear only if they exist, while the event type is always listed, with "/"
    // in place of a missing description.
    return [
      ...facts(event),
      ...(createTime ? [['发生时间', createTime] as Fact] : []),
      ...(recoverTime ? [['恢复时间', recoverTime] as Fact] : []),
      ['事件类型', eventTypeDesc || '/'],
      ...(place ? [['具体位置', place(event)] as Fact] : []),
    ];
  }
}
