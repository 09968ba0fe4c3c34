/*
 * Edits a check point and its devices in a draft that RecordForm keeps, from the query parameters
 * to the details page. A change of the parameters calls open(), which works out the label and the
 * id, resets the registration and lets the form fetch the stored values through read(). Modals and
 * scans write their results into the form value. Submitting runs findProblem() and then save(),
 * which stores the check point first, because the devices are sent with its id. A check point sent
 * without a response is kept in the draft as `lost` and handed back to the registration when the
 * form opens again.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Observable, forkJoin, map, of } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { BuildingPage, PlaceChoice } from '@app/components/ui/pickers/building.page';
import { FloorPage } from '@app/components/ui/pickers/floor.page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { queryChanges } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, CheckPointInfo, DeviceCard } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { RecordForm } from '@app/services/kept/record-form';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScreenStack } from '@app/services/screen-stack';
import { Stay } from '@app/services/stay';
import { Building } from '@app/services/system.service';
import { deepCopy } from '@app/services/utilities';
import { AddDevicePage, CardChoice, newCard } from './add-device.page';
import { LostPoint, Refusal, Registration, adoptIds, withoutSentAs } from './registration';
import { DepartmentChoice, SelectDepartmentPage } from './select-department.page';

interface Label {
  qrNo: string;
  id: number;
}

/**
 * Kept as one object, so that choosing another building replaces the floor along with it. An empty
 * string means that nothing is chosen.
 */
interface Place {
  buildingId: number | '';
  buildingName: string;
  buildingFloorId: number | '';
  buildingFloorName: string;
  lng: number | '';
  lat: number | '';
}

/** A check point with its devices, as edited in the form. */
interface PointForm {
  id: number;
  qrNo: string;
  pointName: string;
  orgId: number | '';
  orgName: string;
  place: Place;
  pointLocation: string;
  manageRegion: string;
  imgUrls: string[];
  card: DeviceCard[];
  /** The device card that the user is editing: its index in `card`, and the draft. */
  opened?: { index: number; written: CheckPointDevice };
  /** Stored with the draft, so that a late request can't replace changes that the user makes after a restart. */
  lost?: LostPoint;
}

/**
 * Turns the flat record of the backend into form values. The defaults apply to undefined fields
 * only, so null would stay null. Without arguments, the result is the empty form.
 */
function formOf(point: Partial<CheckPointInfo> = {}, card: CheckPointDevice[] = []): PointForm {
  const { id = 0, qrNo = '', pointName = '', orgId = '', orgName = '', pointLocation = '', manageRegion = '', imgUrl } = point;
  const { buildingId = '', buildingName = '', buildingFloorId = '', buildingFloorName = '', lng = '', lat = '' } = point;
  const place = { buildingId, buildingName, buildingFloorId, buildingFloorName, lng, lat };
  // The form holds a list of photos, but a check point has a single image: save() sends the first
  // entry, or an empty string if there is none.
  const imgUrls = imgUrl ? [imgUrl] : [];
  return { id, qrNo, pointName, orgId, orgName, place, pointLocation, manageRegion, imgUrls, card, opened: undefined };
}

/** Required fields in the order of the form, with their error messages. */
const required: [read: (point: PointForm) => string, message: string][] = [
  [({ pointName }) => pointName, '请输入巡查点名称'],
  [({ place }) => place.buildingName, '请选择建筑物'],
  [({ place }) => place.buildingFloorName, '请选择楼层'],
  [({ orgName }) => orgName, '请选择部门'],
  [({ pointLocation }) => pointLocation, '请输入具体位置'],
];

/** Form to register a check point, to edit it, or to move it to another label. */
@Component({
  selector: 'app-point-register',
  templateUrl: 'point-register.page.html',
  styleUrl: 'point-register.page.scss',
  providers: [LabelScan, Registration],
  standalone: false,
})
export class PointRegisterPage {
  /** "3" if a check point moves to another label. */
  type?: string;
  /** The new label and the current label, if a check point moves to another label. */
  pointLists: Label[] = [];
  toHome = false;
  isOtherProject = false;
  hideForm = false;
  private readonly editingCard = new OneAtATime();
  /**
   * Kept so that open() without an argument starts again with the same check point.
   */
  private params: Record<string, string | undefined> = {};
  /** The label that the check point will have after saving. */
  private label: Label = { qrNo: '', id: 0 };
  /** 0 until the check point is registered. */
  private pointId = 0;
  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);
  readonly form = new RecordForm<PointForm>('checkPoint', {
    empty: formOf(),
    read: () => this.read(),
    photos: { box: () => this.photo, field: 'imgUrls' },
    recognise: (point, stored, before) => {
      // After the registration, the user's changes are those that he has made since it was sent.
      if (!before.pointName && stored.pointName) {
        // If the reply was lost, the baseline is the check point as it was sent, otherwise the
        // current form. `before` must keep its own card list: adoptIds adds to that list, and
        // would add to the user's cards if both shared one.
        Object.assign(before, point.lost ? formOf(point.lost.point) : point, { card: before.card });
      }
      adoptIds(point.card, stored.card, before.card);
    },
    findProblem: (point) => this.findProblem(point),
    save: (point, stored) => this.save(point, stored),
  });
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  private readonly registration = inject(Registration);
  private readonly scanner = inject(LabelScan);
  private readonly screens = inject(ScreenStack);
  @ViewChild(PhotoComponent) private readonly photo?: PhotoComponent;
  private readonly stay = new Stay();

  constructor() {
    queryChanges(inject(ActivatedRoute)).subscribe((params) => void this.open(params));
  }

  get data(): PointForm {
    return this.form.value;
  }

  get isRebind(): boolean {
    return this.type === '3';
  }

  get projectName(): string {
    return this.commonService.projectName;
  }

  /** Text of the photo watermark. */
  get fdAddress(): string {
    const { place, pointLocation } = this.data;
    return [place.buildingName, this.projectName, place.buildingFloorName, pointLocation].join(' ');
  }

  hiddenForm(): void {
    this.hideForm = !this.hideForm;
  }

  /**
   * A floor can be picked only after a building, so without one the user gets a message instead.
   * If a modal is closed without a choice, applyChoice() changes nothing.
   */
  async presentModal(kind: 'build' | 'floor' | 'depart'): Promise<void> {
    const { place, orgId } = this.data;
    const { buildingId, buildingName } = place;
    if (kind === 'build') {
      const id = buildingId || undefined;
      this.applyChoice(await this.overlays.modal<PlaceChoice, BuildingPage>(BuildingPage, { id }));
    } else if (kind === 'depart') {
      const data = { orgId };
      this.applyChoice(await this.overlays.modal<DepartmentChoice, SelectDepartmentPage>(SelectDepartmentPage, { data }));
    } else if (buildingId) {
      const data = { id: buildingId, buildingName };
      this.applyChoice(await this.overlays.modal<PlaceChoice, FloorPage>(FloorPage, { data }));
    } else {
      await this.basePageService.toast({ message: '请选择建筑物' });
    }
  }

  /**
   * Edits a card in the draft `written`, a copy, so that the list keeps the old card until the
   * user confirms. The draft is also stored in `opened`, from which open() can restore it.
   */
  openCard(card?: CheckPointDevice, written = card ? deepCopy(card) : newCard()): Promise<void> {
    return this.editingCard.run(async () => {
      // A new card gets the index after the last one: with two cards, it is 2.
      const index = card ? this.data.card.indexOf(card) : this.data.card.length;
      this.data.opened = { index, written };
      const inputs = { data: card ?? ('' as const), device: written };
      // A new card has no former version, so it is compared with a blank one.
      const hasChanges = () => JSON.stringify(written) !== JSON.stringify(card ?? newCard());
      const choice = await this.overlays.form<CardChoice, AddDevicePage>(AddDevicePage, inputs, { hasChanges });
      // Logout also closes the card. In this case, the draft is kept.
      if (this.form.isLeft) return;
      this.data.opened = undefined;
      const { data, edit } = choice?.dismissed ?? {};
      if (!data) return;
      // The edited card is found by identity, since new cards have no id that could tell them
      // apart.
      this.data.card = edit ? this.data.card.map((other) => (other === card ? data : other)) : [...this.data.card, data];
    });
  }

  deleteDev(card: CheckPointDevice): void {
    this.data.card = this.data.card.filter((other) => other !== card);
    void this.basePageService.toast({ message: '删除成功' });
  }

  submit(): Promise<void> {
    // Done before the form is submitted, so that surrounding spaces don't become part of the label
    // number that is sent.
    this.data.qrNo = this.data.qrNo.trim();
    // Called before the submission starts, because the user may be on another screen by the time
    // `leave` runs.
    const goOn = this.screens.forThisScreen();
    const order = { done: '编辑成功', refused: '保存失败，请稍后重试', shownBy: ['PointInfoPage'] } as const;
    return this.form.submit(order, { leave: () => goOn(() => this.showPoint()) });
  }

  /**
   * Reports one problem at a time: the first required field that is empty or holds only spaces,
   * then a missing device. If both building and department are missing, the message asks for the
   * building. The form is unfolded in the case of a missing field, so that the user can see it.
   */
  private findProblem(point: PointForm): string | undefined {
    const missing = required.find(([read]) => !read(point).trim());
    if (missing) this.hideForm = false;
    return missing ? missing[1] : point.card.length ? undefined : '请添加设备';
  }

  /** Replaces the form with the details of the check point, so that going back does not open the form again. */
  private showPoint(): void {
    // save() has already set `pointId`, so this also works for a check point that has just been
    // registered.
    const info = this.screens.urlKeepingWork(`/point-info?id=${this.pointId}&type=2`);
    void this.navigation.navigateForward(info, { replaceUrl: true });
  }

  async open(params = this.params): Promise<void> {
    const { type, relative, info, qrNo = '', id, qrNoArr } = (this.params = params);
    this.type = type;
    this.toHome = !!relative;
    this.isOtherProject = false;
    this.hideForm = false;
    this.pointLists = this.isRebind && qrNoArr ? (JSON.parse(qrNoArr) as Label[]) : [];
    // When a check point moves, the second entry is the label it has now; otherwise `info` carries
    // the registered label. With neither, the check point is new and `pointId` becomes 0, because
    // Number(undefined) is NaN.
    const registered = this.pointLists.at(1) ?? (info ? (JSON.parse(info) as Label) : undefined);
    this.pointId = Number(registered?.id) || 0;
    this.label = this.pointLists.at(0) ?? { qrNo: registered?.qrNo ?? qrNo, id: Number(id) };
    // This also clears the lost check point, so the one from the draft can be put back only
    // afterwards, once the form has opened.
    this.registration.begin(registered?.qrNo);
    // The id would change when the check point is registered.
    await this.form.open(registered?.qrNo ?? qrNo);
    const { opened, card, lost } = this.data;
    this.registration.lost = lost;
    // Reopens the card that was being edited. For a new card, the index lies behind the end of the
    // list, so at() returns undefined and openCard() treats the draft as a new card.
    if (this.form.isOpen && opened) void this.openCard(card.at(opened.index), opened.written);
  }

  private read(): Observable<PointForm> {
    const { pointId: id } = this;
    // Nothing is stored yet, so the form starts with just the id and number of the label.
    if (!id) return of(formOf(this.label));
    return forkJoin([
      this.deviceService.findCheckPointDetails({ id }),
      this.deviceService.findDeviceList({ checkPointId: id }),
    ]).pipe(
      map(([point, devices]) => {
        // Without a check point, the comparison is with NaN, which equals nothing, so this counts
        // as another project too.
        this.isOtherProject = Number(point?.projectId) !== this.commonService.projectId;
        // The new label number must come after the stored values to override them. If the check
        // point doesn't move, spreading false adds nothing.
        return formOf({ ...point, id, ...(this.isRebind && { qrNo: this.label.qrNo }) }, devices);
      }),
    );
  }

  private applyChoice(choice?: PlaceChoice | DepartmentChoice): void {
    const { type, data } = choice?.dismissed ?? {};
    if (!data) return;
    if (type === 'depart') {
      Object.assign(this.data, { orgId: data.id, orgName: data.orgName });
    } else if (type === 'floor') {
      Object.assign(this.data.place, { buildingFloorId: data.id, buildingFloorName: data.floorName });
    } else {
      const { id: buildingId, buildingName, lng = 0, lat = 0 } = data as Building;
      // The form holds coordinates multiplied by 100,000: 116.5 becomes 11,650,000. A building
      // without coordinates gets 0.
      const position = { lng: lng * 100_000, lat: lat * 100_000 };
      // The floor is emptied because it belonged to the previous building; findProblem() then asks
      // for a new one.
      this.data.place = { buildingId, buildingName, ...position, buildingFloorId: '', buildingFloorName: '' };
    }
  }

  /**
   * Saves in two requests: first the check point, whose id may only be known afterwards, then the
   * devices under this id. Names and draft fields are taken out, since they are not meant for the
   * request.
   */
  private async save(point: PointForm, stored: PointForm): Promise<ReplyEnvelope> {
    const { card, place, imgUrls, orgName: _orgName, opened: _opened, lost: _lost, ...texts } = point;
    const { buildingName: _building, buildingFloorName: _floor, ...ids } = place;
    try {
      this.pointId = await this.registration.savePoint({ ...texts, ...ids, imgUrl: imgUrls[0] ?? '' });
    } catch (failure) {
      // A refusal ends the attempt with an empty reply, and its message, if any, is shown with the
      // offer to scan another label. Other errors go on to the caller.
      if (!(failure instanceof Refusal)) throw failure;
      if (failure.message) this.offerOtherLabel(failure.message);
      return {};
    } finally {
      // In `finally`, because the draft has to follow the registration after a failure as well as
      // after a success, which clears the lost check point.
      this.data.lost = this.registration.lost;
    }
    // The devices have not been sent at this point, so the stored cards are recorded rather than
    // the user's. If the next request fails, the card changes still count as unsaved.
    const saved = { ...point, id: this.pointId, card: stored.card, lost: undefined };
    await this.form.savedAs(saved, saved.qrNo);
    // If the reply is lost, the stored devices are recognised by these values.
    for (const row of [...card, ...this.data.card]) if (!row.id) row.sentAs = withoutSentAs(row);
    // The stored cards are needed to find removed devices: with 4 and 5 stored and only 5 left in
    // the form, 4 is sent as deleted.
    return this.registration.saveDevices(this.pointId, card, stored.card);
  }

  private offerOtherLabel(message: string): void {
    if (this.stay.over) return;
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '扫描其他标签', handler: () => this.scanLabel() },
    ];
    void this.basePageService.alert({ message, buttons });
  }

  private scanLabel(): void {
    this.scanner.read((qrNo) => {
      this.data.qrNo = qrNo;
      // This is the same object as `label`, so read() also uses the new number from now on.
      if (this.isRebind) this.pointLists[0].qrNo = qrNo;
    });
  }
}
