/*
 * Adapts the shared handling of water devices to hydrants by supplying three view functions and
 * the sensor inputs. Lists show status texts from the backend, while the detail screen and the
 * records translate numeric status codes into texts. Each view function extends the result of a
 * general one for water devices, so changes there affect hydrants too.
 */
import { Injectable } from '@angular/core';
import { hydrant } from '@app/kinds/hydrant';
import { Paging } from '@app/services/request/readers';
import { SystemDeviceType } from '@app/services/system.service';
import { WaterDevice, WaterRecord } from '@app/services/water-device';
import { filteredKinds } from './device-filter/device-filter';
import { DeviceRecord, DeviceView, StateText, Watched } from './device-view';
import { DevicesQuery } from './monitored-devices';
import { SensorInput, StoredSensor } from './sensor-fields/sensor-input';
import { WaterDevices } from './water-devices';
import { gaugeRecord, waterDetail, waterView } from './water-view';

type Texts = Record<number, string | undefined>;

/** Hydrant for lists, with the status texts of the backend. */
function hydrantView(device: WaterDevice): DeviceView<WaterDevice> {
  // An empty text gets no tone. Any text other than the one for normal is marked as a fault.
  const watchedOf = (name: string, text = ''): Watched => ({ name, text, tone: text && text !== '正常' ? 'fault' : undefined });
  return {
    ...waterView(device),
    isKnownByPoint: true,
    watched: [
      watchedOf('报警：', device.alarmEventDesc),
      watchedOf('撞击损坏：', device.impactDamageDesc),
      watchedOf('故障：', device.faultEventDesc),
    ],
  };
}

/** Hydrant for its detail screen, with a picture for each thing that it monitors. */
function hydrantDetail(device: WaterDevice): DeviceView<WaterDevice> {
  const { leakMonitorStatus = 0, strikeMonitorStatus = 0, openCoverStatus = 0 } = device;
  // Codes 0 and 1 show "-" without a tone. A higher code is a fault even if `texts` has no entry
  // for it; its text is then empty.
  const watchedOf = (picture: string, status: number, texts: Texts): Watched =>
    status > 1 ? { picture, text: texts[status] ?? '', tone: 'fault' } : { picture, text: '-' };
  return {
    ...waterDetail(device),
    watched: [
      watchedOf('assets/img/water.png', leakMonitorStatus, { 2: '漏水报警', 3: '取水报警', 4: '漏水传感器故障' }),
      watchedOf('assets/img/hydrant-hit.png', strikeMonitorStatus, { 2: '撞击报警', 4: '撞击传感器故障' }),
      watchedOf('assets/svg/fire-hydrant.svg', openCoverStatus === 2 ? 2 : 0, { 2: '开盖报警' }),
    ],
  };
}

function hydrantRecord(record: WaterRecord): DeviceRecord {
  const { leakMonitorStatus = 0, strikeMonitorStatus = 0, openCoverStatus = 0 } = record;
  // Returns a list of one or no entries, so that spreading it skips codes without a text. For
  // example, leak code 3, strike code 1 and cover code 2 give two troubles: water intake, then
  // open cover.
  const troubleOf = (tone: StateText['tone'], text?: string): StateText[] => (text ? [{ tone, text }] : []);
  const leaks: Texts = { 2: '漏水监测', 3: '取水监测', 4: '漏水传感器故障' };
  const strikes: Texts = { 2: '撞击监测', 4: '撞击传感器故障' };
  const view = gaugeRecord(record);
  const troubles = [
    ...troubleOf('info', leaks[leakMonitorStatus]),
    ...troubleOf('fault', strikes[strikeMonitorStatus]),
    ...troubleOf('fault', openCoverStatus === 2 ? '开盖报警' : undefined),
  ];
  // Replaces only the troubles and keeps the rest of the general record's state.
  return { ...view, state: { ...view.state, troubles } };
}

/**
 * Used as long as no device type is given; the range then has no unit.
 */
const usualRange = { minValue: 30, maxValue: 100 };

@Injectable({ providedIn: 'root' })
export class Hydrants extends WaterDevices {
  /**
   * These fields are assigned after the base constructor has returned, so that constructor can't
   * read them.
   */
  protected readonly viewRecord = hydrantRecord;
  protected override readonly viewDevice = hydrantView;
  protected override readonly viewDetail = hydrantDetail;

  constructor() {
    super(hydrant);
  }

  override findRecords(query: DevicesQuery & Paging): ReturnType<WaterDevices['findRecords']> {
    // The kind's own filter fields come first, so that fields in `query` override them.
    return super.findRecords({ ...filteredKinds(this.kind).devices, ...query });
  }

  inputsForType(type?: SystemDeviceType): SensorInput[] {
    return [this.inputFrom(type ?? usualRange, type?.unit)];
  }

  inputsOf({ row }: DeviceView<WaterDevice>): SensorInput[] {
    return [this.inputFrom(row, row.unit)];
  }

  /**
   * Both new and stored sensors get their input here, which keeps the label and the pressure range
   * the same for binding and editing.
   */
  private inputFrom(stored: StoredSensor, unit?: string): SensorInput {
    return new SensorInput('传感器ID', stored, { label: '压力范围', unit });
  }
}
