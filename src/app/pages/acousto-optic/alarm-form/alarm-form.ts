import { SensorChoice, SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { LinkageDevice, LinkedDevice } from '@app/services/acousto-optics.service';

const channels = [1, 2, 3, 4].map((value) => ({ value, text: `DO-${value}` }));
const incomplete = '请完善信息';

/** What can be changed of an alarm: its sensor ID, its output, and the devices that make it sound. */
export class AlarmForm {
  private readonly channel: SensorChoice<number>;
  private readonly sensor: SensorInput;
  readonly inputs: SensorInput[];

  /** `links` are missing until it is known which devices the alarm has: saving replaces them all. */
  constructor(
    { sensorId, channel }: Partial<LinkageDevice> = {},
    public links?: LinkedDevice[],
  ) {
    this.channel = new SensorChoice('通道号', channels, channel);
    this.sensor = new SensorInput('传感器ID', { sensorNo: sensorId }, undefined, this.channel);
    this.inputs = [this.sensor];
  }

  get entered() {
    return { sensorId: this.sensor.sensorNo, channel: this.channel.value! };
  }

  /** Why the form can't be saved as it is. `isPlaced` tells whether all else has been chosen. */
  findProblem(isPlaced = true, withoutSensor = incomplete): string | undefined {
    const { sensorId, channel } = this.entered;
    if (!sensorId) return withoutSensor;
    if (!isPlaced || !channel) return incomplete;
    if (!/^sgbj./.test(sensorId)) return '格式为“sgbj”开头，例：sgbj0001！';
    return this.links?.length ? undefined : '请添加关联设备';
  }

  /** The linked devices stay. */
  reset(): void {
    this.sensor.typedNo = '';
    this.channel.value = undefined;
  }
}
