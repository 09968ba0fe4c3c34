/*
 * Shows one electrical-fire event and lets the user record how it was handled. The query
 * parameters of the route supply the event first; `show` turns them into the displayed state, then
 * the form opens and can load the event again through `read`. Both ways end in `show`, so the
 * facts, the stored handling and `isEdit` change together. Once the event counts as handled, the
 * user's input is reverted and the stored handling is displayed.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable, map } from 'rxjs';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { electricalFire } from '@app/kinds/electrical-fire';
import { queryChanges } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ElectricalFireService } from '@app/services/electrical-fire.service';
import { RecordForm } from '@app/services/kept/record-form';
import { PhotoService } from '@app/services/photo/photo.service';
import { Missing, isMissing } from '@app/services/request/readers';

type Texts = Record<string, string | undefined>;

interface Handling {
  remarks: string;
  urls: string[];
}

/**
 * Converts a row to the form of query parameters, so that `show` can take either. Undefined stays
 * undefined instead of becoming the text "undefined", which lets the defaults in `show` apply.
 */
const textsOf = (event: object): Texts =>
  Object.fromEntries(Object.entries(event).map(([name, value]) => [name, value === undefined ? undefined : String(value)]));

/** Event of an electrical-fire monitor, with a form to handle it. Read-only if it is already handled. */
@Component({
  selector: 'app-event-hand',
  templateUrl: 'event-hand.page.html',
  styleUrl: '../../../components/ui/photo/stored-photos.scss',
  standalone: false,
})
export class EventHandPage {
  /** The event, with all values as strings. */
  falutData: Texts = {};
  /**
   * Label and value pairs, rebuilt by each call of `show`.
   */
  facts: [label: string, value: string | undefined][] = [];
  isEdit = true;
  address = '';

  @ViewChild(PhotoComponent) private readonly photos?: PhotoComponent;
  /**
   * The handling that came with the event, kept apart from the form so that it can be shown
   * without touching the user's input.
   */
  private stored: Handling = { remarks: '', urls: [] };
  private readonly photoService = inject(PhotoService);
  private readonly gallery = inject(PreviewService);
  private readonly basePageService = inject(BasePageService);
  private readonly electricalFireService = inject(ElectricalFireService);
  readonly form = new RecordForm<Handling>('electricalEvent', {
    empty: { remarks: '', urls: [] },
    read: () => this.read(),
    photos: { box: () => this.photos, field: 'urls' },
    // The state of the event is checked before the text: an event that is already handled is
    // refused even if remarks were entered. Undefined means that nothing stands in the way of
    // saving.
    findProblem: ({ remarks }) => (this.isEdit ? (remarks ? undefined : '请输入检查描述') : '该事件已被处理'),
    save: ({ remarks, urls }) =>
      this.electricalFireService.saveEventHand({ id: this.falutData['id'] ?? '', remarks, url: urls.join(';') }),
  });

  constructor() {
    inject(CommonService).loadSetPermission();
    // The order matters: `show` sets the id and creation time that `read` needs, so it must run
    // before the form opens. Whether to discard the input is decided after opening, as reading may
    // have changed `isEdit`.
    queryChanges(inject(ActivatedRoute)).subscribe((event) => {
      this.show(event);
      void this.form.open(event['id'] ?? '').then(() => this.discardIfHandled());
    });
  }

  /** The user's input, or the stored handling, which may be a colleague's. */
  get shown(): Handling {
    return this.isEdit ? this.form.value : this.stored;
  }

  /** Whether photos are disabled. */
  get noPermission(): boolean {
    return this.photoService.noPermission;
  }

  preview(index: number): void {
    void this.gallery.open(this.shown.urls, index);
  }

  cancel(): void {
    this.basePageService.back();
  }

  /**
   * Submits the form, then checks `isEdit` again, because reading the event in the meantime may
   * have shown that it is handled.
   */
  async vaild(): Promise<void> {
    const shownBy = [electricalFire.devices.shownBy.list, electricalFire.handling.lists];
    await this.form.submit({ done: '修改成功', refused: '修改失败', shownBy });
    this.discardIfHandled();
  }

  /** Discards the user's input if a colleague was faster. */
  private discardIfHandled(): void {
    if (!this.isEdit) this.form.revert();
  }

  /** Loads the event again, because a colleague may have handled it. */
  private read(): Observable<Handling | Missing> {
    // Query values are strings, but rows are compared by a numeric id with `===`, so the id is
    // converted first.
    const id = Number(this.falutData['id']);
    // The first ten characters are the day: "2026-06-17 10:00:00" gives "2026-06-17". As both
    // start and end, it limits the request to the day of the event.
    const day = this.falutData['createTime']?.slice(0, 10);
    return this.electricalFireService.electricaEvent({ startTime: day, endTime: day, pageIndex: 1, pageSize: 0 }).pipe(
      map((page) => {
        // An error is passed on before the rows are searched, and the event on the screen stays as
        // it is.
        if (isMissing(page)) return page;
        const event = page.rows.find((row) => row.id === id);
        // The fresh row overrides the known values, and fields that the row lacks keep theirs.
        // `show` also replaces `stored`, so the return below delivers the new handling. If no row
        // matches, the previous one is returned.
        if (event) this.show({ ...this.falutData, ...textsOf(event) });
        return this.stored;
      }),
    );
  }

  private show(event: Texts): void {
    const { handleStatus, buildingName = '', floorName = '', deviceLocation = '', remarks = '', url } = event;
    this.falutData = event;
    // Photos are stored as one string: "a.jpg;b.jpg" becomes two addresses. Without a url the list
    // is empty, as splitting an empty string would give one empty address.
    this.stored = { remarks, urls: url ? url.split(';') : [] };
    // Status 1 means handled. A missing status becomes NaN, which differs from 1, so the event
    // stays editable.
    this.isEdit = Number(handleStatus) !== 1;
    this.address = buildingName + floorName + deviceLocation;
    this.facts = [
      ['告警设备', event['deviceName']],
      ['探测器ID', event['sensorNo']],
      ['发生时间', event['createTime']],
      ['恢复时间', event['recoverTime']],
      ['事件描述', event['description']],
      ['设备位置', deviceLocation],
    ];
    if (!this.isEdit) this.facts.push(['处理人', event['handlerName']], ['处理时间', event['handleTime']]);
  }
}
