import { SensorChoice, SensorInput, SensorValues } from '@app/components/devices/sensor-fields/sensor-input';
import { LinkedDevice } from '@app/services/acousto-optics.service';

const channels = [1, 2, 3, 4].map((value) => ({ value, text: `DO-${value}` }));
const incomplete = '请完善信息';

export interface AlarmValues {
  sensors: SensorValues[];
  links: LinkedDevice[];
}

/** Form fields of an alarm: its sensor ID, its output channel, and the devices that trigger it. */
export class AlarmForm {
  private readonly channel = new SensorChoice('通道号', channels);
  private readonly sensor = new SensorInput('传感器ID', {}, undefined, this.channel);
  readonly inputs = [this.sensor];
  links: LinkedDevice[] = [];

  get value(): AlarmValues {
    return { sensors: [this.sensor.values], links: this.links };
  }

  get entered() {
    return {
      sensorId: this.sensor.sensorNo,
      channel: this.channel.value!,
      linkageDeviceRelationList: this.links.map(({ id }) => ({ deviceId: id })),
    };
  }

  show({ sensors: [sensor], links }: AlarmValues): void {
    this.sensor.show(sensor);
    this.links = links;
  }

  /** Returns a message if the form can't be saved. `isPlaced`: whether the location and the device of the alarm are selected. */
  findProblem(isPlaced = true, withoutSensor = incomplete): string | undefined {
    const { sensorId, channel } = this.entered;
    if (!sensorId) return withoutSensor;
    if (!isPlaced || !channel) return incomplete;
    if (!/^sgbj./.test(sensorId)) return '格式为“sgbj”开头，例：sgbj0001！';
    return this.links.length ? undefined : '请添加关联设备';
  }

  /** Clears all fields except the linked devices. */
  reset(): void {
    this.sensor.typedNo = '';
    this.channel.value = undefined;
  }
}

/** Converts a stored alarm to form values. */
export function valuesOf(alarm: { sensorId?: string; channel?: number } | undefined, links: LinkedDevice[]): AlarmValues {
  const { value } = new AlarmForm();
  const [sensor] = value.sensors;
  return { sensors: [{ ...sensor, sensorNo: alarm?.sensorId ?? '', choice: alarm?.channel }], links };
}
