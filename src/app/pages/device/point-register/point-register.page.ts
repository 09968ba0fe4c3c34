import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BuildingPage, PlaceChoice } from '@app/components/ui/pickers/building.page';
import { FloorPage } from '@app/components/ui/pickers/floor.page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { arrivals } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, CheckPointInfo, DeviceCard, deletedDevice } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { changesSince } from '@app/services/kept/changes-since';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { PhotoImage, missingPhotos } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { isMissing, missingBy, rowsOf } from '@app/services/request/readers';
import { forgetNulls } from '@app/services/request/reply-envelope';
import { ScreenStack } from '@app/services/screen-stack';
import { Stay } from '@app/services/stay';
import { Building } from '@app/services/system.service';
import { deepCopy } from '@app/services/utilities';
import { AddDevicePage, CardChoice, newCard } from './add-device.page';
import { Refusal, Registration, mergeCards } from './registration';
import { DepartmentChoice, SelectDepartmentPage } from './select-department.page';

interface Label {
  qrNo: string;
  id: number;
}

/** What is not known of a check point is not sent: it then stays as it is. */
type Form = Partial<CheckPointInfo> & { id: number; card: DeviceCard[] };

const emptyForm = (): Form => ({
  qrNo: '',
  pointName: '',
  orgId: '',
  pointLocation: '',
  lng: '',
  lat: '',
  manageRegion: '',
  imgUrl: '',
  buildingId: '',
  buildingFloorId: '',
  buildingName: '',
  buildingFloorName: '',
  orgName: '',
  id: 0,
  card: [],
});

/** What the form shows of a check point: no more of it is sent. */
function formOf(point: Partial<CheckPointInfo> = {}): Form {
  const fields = Object.entries(emptyForm()).map(([field, empty]) => [field, point[field as keyof CheckPointInfo] ?? empty]);
  return Object.fromEntries(fields) as Form;
}

const required: [field: keyof Form, message: string][] = [
  ['pointName', '请输入巡查点名称'],
  ['buildingName', '请选择建筑物'],
  ['buildingFloorName', '请选择楼层'],
  ['orgName', '请选择部门'],
  ['pointLocation', '请输入具体位置'],
];

const placeFields = ['buildingId', 'buildingName', 'buildingFloorId', 'buildingFloorName', 'lng', 'lat'] as const;

const isSamePoint = (one: Form, other: Form) =>
  required.every(([field]) => String(one[field] ?? '') === String(other[field] ?? ''));

/** Registers a check point on its label, changes one, or moves one to another label. */
@Component({
  selector: 'app-point-register',
  templateUrl: 'point-register.page.html',
  styleUrl: 'point-register.page.scss',
  providers: [LabelScan, Registration],
  standalone: false,
})
export class PointRegisterPage {
  data = emptyForm();
  /** "3" moves a check point to another label. */
  type?: string;
  /** The new label, and that of the check point. */
  pointLists: Label[] = [];
  delDevices: DeviceCard[] = [];
  toHome = false;
  isOtherProject = false;
  hideForm = false;
  beforeimg: string[] = [];
  state: 'loading' | 'failed' | 'ready' = 'ready';
  readonly images: PhotoImage[] = [];
  readonly saving = new OneAtATime();

  /** The card that is open over the form: which one it changes, and what is written on it so far. */
  private opened?: { index: number; written: CheckPointDevice };
  /** The check point as the form began with it, and as it was sent since: the backend may have any of them. */
  private versions: Form[] = [];
  private readonly work = new BegunWork('registration', {
    read: () => {
      const { type, data, delDevices, beforeimg, images, opened, versions } = this;
      return { type, data, delDevices, beforeimg, images, opened, versions };
    },
    take: ({ type, data, delDevices, beforeimg, images, opened, versions }) => {
      const known = versions.find((version) => isSamePoint(version, this.data));
      // Somebody else may have registered the label since.
      if (!known && type !== this.type) return;
      const before = known ?? versions[0];
      const card = mergeCards(this.data.card, before.card, data.card, delDevices);
      const edited = opened && data.card.at(opened.index);
      const changes = changesSince(before, data);
      // A floor belongs to its building.
      const isPlaced = placeFields.some((field) => field in changes);
      const place = isPlaced ? Object.fromEntries(placeFields.map((field) => [field, data[field]])) : {};
      Object.assign(this.data, changes, place, { card });
      if (beforeimg[0] !== (before.imgUrl || undefined)) this.beforeimg = beforeimg;
      // One that he has taken himself may have arrived though its answer got lost.
      this.beforeimg = this.beforeimg.filter((stored) => !images.some(({ address }) => address === stored));
      this.delDevices = delDevices;
      this.images.push(...images);
      if (!opened) return;
      const open = edited && card.find((one) => one === edited || (one.id && one.id === edited.id));
      // One whose device somebody else has removed becomes a new one.
      void this.openCard(open, open ? opened.written : { ...opened.written, id: '' });
    },
  });
  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly refreshService = inject(RefreshService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  private readonly registration = inject(Registration);
  private readonly scanner = inject(LabelScan);
  private readonly screens = inject(ScreenStack);
  @ViewChild(PhotoComponent) private readonly photo?: PhotoComponent;
  private readonly stay = new Stay();

  constructor() {
    guardWork();
    arrivals(inject(ActivatedRoute)).subscribe((params) => void this.open(params));
  }

  get isRebind(): boolean {
    return this.type === '3';
  }

  get projectName(): string {
    return this.commonService.projectName;
  }

  /** What the watermark of a photo tells. */
  get fdAddress(): string {
    const { buildingName, buildingFloorName, pointLocation } = this.data;
    return [buildingName, this.projectName, buildingFloorName, pointLocation].join(' ');
  }

  hiddenForm(): void {
    this.hideForm = !this.hideForm;
  }

  /** The check point that is to move, as the registry has it. */
  async loadPoint(): Promise<void> {
    const { pointLists } = this;
    const [{ qrNo }, { id }] = pointLists;
    this.state = 'loading';
    try {
      const point = await firstValueFrom(this.deviceService.findCheckPointDetails({ id }));
      if (pointLists !== this.pointLists) return;
      this.fill({ ...formOf(point), id, qrNo, card: [] });
      this.isOtherProject = Number(point?.projectId) !== this.commonService.projectId;
      const devices = await firstValueFrom(this.deviceService.getFindDeviceList({ checkPointId: id }));
      this.data.card = rowsOf(devices);
      this.state = isMissing(devices) ? 'failed' : 'ready';
    } catch {
      this.state = 'failed';
    }
    if (this.state === 'ready') await this.resume();
  }

  async presentModal(kind: 'build' | 'floor' | 'depart'): Promise<void> {
    const { buildingId, buildingName = '', orgId } = this.data;
    if (kind === 'build') {
      const id = buildingId || undefined;
      this.takeChoice(await this.overlays.modal<PlaceChoice, BuildingPage>(BuildingPage, { id }));
    } else if (kind === 'depart') {
      const data = { orgId };
      this.takeChoice(await this.overlays.modal<DepartmentChoice, SelectDepartmentPage>(SelectDepartmentPage, { data }));
    } else if (buildingId) {
      const data = { id: buildingId, buildingName };
      this.takeChoice(await this.overlays.modal<PlaceChoice, FloorPage>(FloorPage, { data }));
    } else {
      await this.basePageService.toast({ message: '请选择建筑物' });
    }
  }

  async openCard(card?: CheckPointDevice, written = card ? deepCopy(card) : newCard()): Promise<void> {
    const opened = { index: card ? this.data.card.indexOf(card) : this.data.card.length, written };
    // A second tap opens no other.
    this.opened ??= opened;
    const inputs = { data: card ?? ('' as const), device: written };
    const choice = await this.overlays.modal<CardChoice, AddDevicePage>(AddDevicePage, inputs);
    // The end of the session closes it too: then it is still to be written.
    if (!this.work.isOpen) return;
    if (this.opened === opened) this.opened = undefined;
    const { data, edit } = choice?.dismissed ?? {};
    if (!data) return;
    this.data.card = edit ? this.data.card.map((other) => (other === card ? data : other)) : [...this.data.card, data];
  }

  deleteDev(card: CheckPointDevice): void {
    this.data.card = this.data.card.filter((other) => other !== card);
    this.delDevices.push({ ...card, status: deletedDevice });
    void this.basePageService.toast({ message: '删除成功' });
  }

  vaild(): boolean {
    const missing = required.find(([field]) => !String(this.data[field] ?? '').trim());
    if (!missing) return true;
    this.hideForm = false;
    this.basePageService.incomplete(missing[1]);
    return false;
  }

  submit(): Promise<void> {
    return this.saving.run(async () => {
      if (!this.vaild()) return;
      const goOn = this.screens.forThisScreen();
      try {
        await this.basePageService.whileLoading(this.save(), { message: '提交中...' });
      } catch (failure) {
        return this.stay.over ? undefined : this.explain(failure);
      }
      void this.basePageService.toast({ message: '编辑成功' });
      this.refreshService.addPage('PointInfoPage');
      await this.work.end();
      goOn(() => this.showPoint());
    });
  }

  /** In the place of the form, so that no way back leads into it, but never in that of unsaved work below. */
  private showPoint(): void {
    const info = this.screens.spareWork(`/point-info?id=${this.data.id}&type=2`);
    void this.navigation.navigateForward(info, { replaceUrl: true });
  }

  private async open({ type, relative, info, qrNo = '', id, qrNoArr }: Record<string, string | undefined>): Promise<void> {
    this.type = type;
    this.toHome = !!relative;
    this.delDevices = [];
    this.isOtherProject = false;
    this.hideForm = false;
    this.state = 'ready';
    if (this.isRebind && qrNoArr) {
      this.pointLists = JSON.parse(qrNoArr) as Label[];
      this.registration.begin(this.pointLists[1].qrNo);
      return this.loadPoint();
    }
    if (info) {
      const point = forgetNulls(JSON.parse(info) as Form);
      this.registration.begin(point.qrNo ?? '');
      this.fill({ ...point, card: point.card ?? [] });
    } else {
      this.registration.begin();
      this.fill({ ...emptyForm(), qrNo, id: Number(id) });
    }
    await this.resume();
  }

  /** Only now is it known whose words they are. A new check point keeps them once it is registered: it has its label's id. */
  private resume(): Promise<void> {
    this.versions = [deepCopy(this.data)];
    return this.work.resume(this.data.qrNo ?? '', this.data.id);
  }

  private fill(data: Form): void {
    this.data = data;
    this.beforeimg = data.imgUrl ? [data.imgUrl] : [];
    this.images.length = 0;
  }

  private takeChoice(choice?: PlaceChoice | DepartmentChoice): void {
    const { type, data } = choice?.dismissed ?? {};
    if (!data) return;
    if (type === 'depart') {
      Object.assign(this.data, { orgId: data.id, orgName: data.orgName });
    } else if (type === 'floor') {
      Object.assign(this.data, { buildingFloorId: data.id, buildingFloorName: data.floorName });
    } else {
      const { id: buildingId, buildingName, lng = 0, lat = 0 } = data as Building;
      const position = { lng: lng * 100_000, lat: lat * 100_000 };
      Object.assign(this.data, { buildingId, buildingName, ...position, buildingFloorId: '', buildingFloorName: '' });
    }
  }

  private async save(): Promise<void> {
    const photos = await this.uploadPhotos();
    const { data, delDevices } = this;
    if (!data.card.length) throw new Refusal('请添加设备');
    // Where it is not known whether there is a photo, none is taken away.
    const imgUrl = photos[0] ?? this.beforeimg[0] ?? (data.imgUrl && '');
    const point = { ...data, ...(imgUrl !== undefined && { imgUrl }) };
    this.versions.push({ ...point, card: this.versions[0].card });
    await this.work.keep();
    data.id = await this.registration.savePoint(point);
    await this.work.moveTo(data.qrNo ?? '', data.id);
    await this.registration.saveDevices(data.id, data.card, delDevices, () => this.work.keep());
  }

  private async uploadPhotos(): Promise<string[]> {
    try {
      return (await this.photo?.startUpload()) ?? [];
    } catch (failure) {
      throw new Refusal(missingPhotos(failure).why);
    }
  }

  /** The form stays as it is, so that the user can try again. */
  private explain(failure: unknown): void {
    if (!(failure instanceof Refusal)) return void this.basePageService.toast({ message: missingBy(failure).why });
    const { message, isLabel } = failure;
    if (!isLabel) return void (message && this.basePageService.toast({ message, duration: 2000 }));
    void this.basePageService.alert({
      message,
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '扫描其他标签', handler: () => this.scanLabel() },
      ],
    });
  }

  private scanLabel(): void {
    this.scanner.read((qrNo) => {
      this.data.qrNo = qrNo;
      if (this.isRebind) this.pointLists[0].qrNo = qrNo;
    });
  }
}
