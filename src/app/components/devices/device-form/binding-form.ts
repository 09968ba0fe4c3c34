import { inject } from '@angular/core';
import { Observable, Subscription } from 'rxjs';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput, SensorValues, findProblem, showSensors } from '@app/components/devices/sensor-fields/sensor-input';
import { Building, CheckPoint, Device, Floor, SystemDeviceType, SystemService } from '@app/services/system.service';
import { buildParams } from '@app/services/utilities';
import { Place, PointPlace } from './point-place';

/** What the user has chosen and entered in a binding form. */
export interface Binding {
  building?: Building;
  floor?: Floor;
  checkPoint?: CheckPoint;
  deviceType?: SystemDeviceType;
  device?: Device;
  sensors: SensorValues[];
  place?: Place;
}

/**
 * Which device gets a sensor, and what is entered of the sensor. Each choice takes back those below it; what the user has
 * written stays until it is saved, unless a device of another type has other sensors.
 */
export class BindingForm {
  building?: Building;
  floor?: Floor;
  checkPoint?: CheckPoint;
  deviceType?: SystemDeviceType;
  device?: Device;
  inputs: SensorInput[];
  /** Of the check point, for a kind that stands on the map. */
  readonly place?: PointPlace;
  private readonly systemService = inject(SystemService);
  /** Looks for the only one that can be chosen; what the user chooses meanwhile ends it. */
  protected lookup?: Subscription;

  constructor(private readonly devices: MonitoredDevices) {
    this.inputs = devices.inputsForType();
    if (devices.kind.devices.isOnMap) this.place = new PointPlace();
  }

  get value(): Binding {
    const { building, floor, checkPoint, deviceType, device, inputs, place } = this;
    return { building, floor, checkPoint, deviceType, device, sensors: inputs.map(({ values }) => values), place: place?.value };
  }

  show({ sensors, place, ...choices }: Binding): void {
    Object.assign(this, choices);
    this.inputs = this.devices.inputsForType(choices.deviceType);
    showSensors(this.inputs, sensors);
    if (place) this.place?.show(place);
  }

  get location(): string {
    const { buildingName = '', buildingFloorName = '', pointLocation = '' } = this.device ?? {};
    return buildingName + buildingFloorName + pointLocation;
  }

  /** Why the form can't be saved as it is. */
  get problem(): string | undefined {
    return findProblem(this.inputs, Boolean(this.checkPoint && this.deviceType && this.device));
  }

  /** Begins anew, for the next device. */
  reset(): void {
    this.inputs = this.devices.inputsForType();
    this.setFloor();
  }

  setFloor(building?: Building, floor?: Floor): void {
    this.building = building;
    this.floor = floor;
    this.setCheckPoint();
  }

  setCheckPoint(checkPoint?: CheckPoint): void {
    this.checkPoint = checkPoint;
    this.place?.find(checkPoint?.id);
    this.setDeviceType();
  }

  setDeviceType(type?: SystemDeviceType): void {
    this.deviceType = type;
    this.askFor(this.devices.inputsForType(type));
    this.setDevice();
    if (!this.devices.choosesOnlyOnes) return;
    this.lookup = type
      ? this.findDevices().subscribe((found) => found.length === 1 && this.setDevice(found[0]))
      : this.findTypes().subscribe((found) => found.length === 1 && this.setDeviceType(found[0]));
  }

  setDevice(device?: Device): void {
    this.lookup?.unsubscribe();
    this.device = device;
  }

  /** Check points with a device that has no sensor yet: on the chosen floor, or in the whole project. */
  findPoints(isAnywhere = false): Observable<CheckPoint[]> {
    return this.systemService.loadNotBoundPoint(isAnywhere ? this.all : this.here);
  }

  findTypes(): Observable<SystemDeviceType[]> {
    return this.systemService.loadDeviceType({ ...this.here, ...buildParams({ checkPointId: this.checkPoint?.id }) });
  }

  findDevices(): Observable<Device[]> {
    const chosen = buildParams({ checkPointId: this.checkPoint?.id, deviceTypeId: this.deviceType?.id });
    return this.systemService.loadNotBoundDevices({ ...this.here, ...chosen });
  }

  /** Where no type is chosen and nothing is to be entered, what was written waits, out of sight, for the next type. */
  private askFor(inputs: SensorInput[]): void {
    const labelsOf = (each: SensorInput[]) => each.map(({ label }) => label).join();
    if (labelsOf(inputs) === labelsOf(this.inputs)) this.inputs.forEach((input, index) => input.follow(inputs[index]));
    else if (inputs.length) this.inputs = inputs;
  }

  private get all() {
    return { pageIndex: 1, pageSize: 0, ...filteredKinds(this.devices.kind).devices };
  }

  private get here() {
    return { ...this.all, ...buildParams({ buildingId: this.building?.id, buildingFloorId: this.floor?.id }) };
  }
}
