import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, exhaustMap, firstValueFrom, interval, last, map, startWith, takeWhile } from 'rxjs';
import { mapRows } from '@app/components/devices/monitored-devices';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { AcoustoOpticsService, LinkageQuery } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { LiveConnection } from '@app/services/live-connection';
import { Orders } from '@app/services/orders';
import { readAllPages } from '@app/services/request/all-pages';
import { Paging, isMissing } from '@app/services/request/readers';
import { AlarmView, alarmView, isSounding } from './alarm-view';

/** Whether any of several alarms sounds: 'some' also if loading fails, 'unbound' if the alarms no longer exist. */
type Sound = 'some' | 'none' | 'unbound';

/** Time in ms after which the app stops waiting for silence. */
const longestWait = 300_000;

/** Base class of the screens with a live list of the project's acousto-optic alarms. */
@Directive()
export abstract class AlarmListPage extends PagedListPage<AlarmView, LinkageQuery> {
  override readonly pageSize: number = 4;
  protected override readonly searchesAsTyped = true;
  readonly kind = acoustoOptic;
  searchKind = this.kind.searches[0];
  readonly isSounding = isSounding;
  readonly live = new LiveConnection(() => this.readAnew());
  protected readonly service = inject(AcoustoOpticsService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly orders = inject(Orders);
  private readonly destroyed = inject(DestroyRef);

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.live.open();
  }

  override doRefresh(event?: GestureEvent): void {
    this.live.check();
    super.doRefresh(event);
  }

  protected fetch(query: LinkageQuery & Paging) {
    return this.service.deviceItemData(query).pipe(map((page) => mapRows(page, alarmView)));
  }

  protected override criteria(): LinkageQuery {
    return this.query ? { [this.searchKind.field]: this.query } : {};
  }

  /**
   * Silences alarms. The backend may accept the request long before the alarms stop, so their state is loaded repeatedly, and the
   * user gets a message when they are silent.
   */
  protected async silence(order: { id: number } | { ids: number[] }, alarms: AlarmView[]): Promise<void> {
    const poll = () => firstValueFrom(this.pollSound(alarms, 1000, 3000));
    const isAccepted = await this.orders.send(this.service.silencingData({ ...order, sountAction: 1 }), {
      refused: '操作失败!',
      record: `silence/${alarms.map(({ id }) => id).join()}`,
      isRepeatable: true,
      // The row of a single alarm shows the progress.
      inBackground: 'id' in order,
      arrived: async () => (await poll()) === 'none',
    });
    const sound = isAccepted ? await poll() : undefined;
    if (sound === 'none') this.showSilenced();
    else if (sound === 'some') {
      void this.basePageService.toast({ message: '消音指令已下发，等待报警声停止', duration: 2000 });
      const end = this.pollSound(alarms, 3000, longestWait).pipe(takeUntilDestroyed(this.destroyed));
      end.subscribe((sound) => {
        if (sound === 'none') this.showSilenced();
        void this.readAnew();
      });
    } else if (sound) void this.basePageService.toast({ message: '操作失败!' });
    await this.readAnew();
  }

  protected async areSilent(alarms: AlarmView[]): Promise<boolean> {
    return (await firstValueFrom(this.readSound(alarms))) === 'none';
  }

  private showSilenced(): void {
    void this.basePageService.toast({ message: '操作成功!' });
  }

  /** Loads the state of the alarms until none of them sounds or the time is over, and emits the last state. */
  private pollSound(alarms: AlarmView[], pause: number, time: number): Observable<Sound> {
    const end = Date.now() + time;
    return interval(pause).pipe(
      startWith(0),
      exhaustMap(() => this.readSound(alarms)),
      takeWhile((sound) => sound === 'some' && Date.now() < end, true),
      last(),
    );
  }

  private readSound(alarms: AlarmView[]): Observable<Sound> {
    return readAllPages((pageIndex) => this.fetchOwn({ pageIndex, pageSize: 1000 })).pipe(
      map((all) => {
        const left = all.filter(({ id }) => alarms.some((alarm) => alarm.id === id));
        if (isMissing(all) || left.some(isSounding)) return 'some';
        return left.length ? 'none' : 'unbound';
      }),
    );
  }

  protected readAnew(): Promise<boolean> {
    return this.pages.follow();
  }
}
