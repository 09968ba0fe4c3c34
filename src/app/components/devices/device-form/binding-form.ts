import { inject } from '@angular/core';
import { Observable, Subscription } from 'rxjs';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput, SensorValues, findProblem, showSensors } from '@app/components/devices/sensor-fields/sensor-input';
import { Building, CheckPoint, Device, Floor, SystemDeviceType, SystemService } from '@app/services/system.service';
import { buildParams } from '@app/services/utilities';
import { Place, PointPlace } from './point-place';

/** Content of a binding form, as stored in drafts. */
export interface Binding {
  building?: Building;
  floor?: Floor;
  checkPoint?: CheckPoint;
  deviceType?: SystemDeviceType;
  device?: Device;
  sensors: SensorValues[];
  /** The location of the check point, if the user has changed it. */
  place?: Place;
}

/**
 * State of the form that binds a sensor to a device. Selecting an item clears the ones that depend on it. The typed text is kept
 * unless the new device type has different sensors.
 */
export class BindingForm {
  building?: Building;
  floor?: Floor;
  checkPoint?: CheckPoint;
  deviceType?: SystemDeviceType;
  device?: Device;
  inputs: SensorInput[];
  /** Location of the check point. Undefined for kinds without a map. */
  readonly place?: PointPlace;
  private readonly systemService = inject(SystemService);
  /** Applies a selection that the form makes for the user. */
  preselect = (select: () => void): void => select();
  /** Request that preselects an item if it is the only one. Cancelled when the user selects something. */
  protected lookup?: Subscription;

  constructor(private readonly devices: MonitoredDevices) {
    this.inputs = devices.inputsForType();
    if (devices.kind.devices.isOnMap) this.place = new PointPlace();
  }

  get value(): Binding {
    const { building, floor, checkPoint, deviceType, device, inputs, place } = this;
    return {
      building,
      floor,
      checkPoint,
      deviceType,
      device,
      sensors: inputs.map(({ values }) => values),
      place: place?.changed,
    };
  }

  show({ sensors, place, ...choices }: Binding): void {
    Object.assign(this, choices);
    this.inputs = this.devices.inputsForType(choices.deviceType);
    showSensors(this.inputs, sensors);
    this.place?.find(choices.checkPoint?.id, place);
  }

  get location(): string {
    const { buildingName = '', buildingFloorName = '', pointLocation = '' } = this.device ?? {};
    return buildingName + buildingFloorName + pointLocation;
  }

  /** Error message if the form is incomplete. */
  get problem(): string | undefined {
    return findProblem(this.inputs, Boolean(this.checkPoint && this.deviceType && this.device));
  }

  /** Clears the form for the next device. */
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
    this.updateInputs(this.devices.inputsForType(type));
    this.setDevice();
    if (!this.devices.selectsSingleOption) return;
    this.lookup = type
      ? this.findDevices().subscribe((found) => found.length === 1 && this.preselect(() => this.setDevice(found[0])))
      : this.findTypes().subscribe((found) => found.length === 1 && this.preselect(() => this.setDeviceType(found[0])));
  }

  setDevice(device?: Device): void {
    this.lookup?.unsubscribe();
    this.device = device;
  }

  /** Loads check points that have a device without a sensor, on the selected floor or in the whole project. */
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

  /**
   * Updates the sensor fields for another device type. If it has the same sensors, or no type is selected, the typed text is
   * kept.
   */
  private updateInputs(inputs: SensorInput[]): void {
    const labelsOf = (each: SensorInput[]) => each.map(({ label }) => label).join();
    if (labelsOf(inputs) === labelsOf(this.inputs)) this.inputs.forEach((input, index) => input.adoptRange(inputs[index]));
    else if (inputs.length) this.inputs = inputs;
  }

  private get all() {
    return { pageIndex: 1, pageSize: 0, ...filteredKinds(this.devices.kind).devices };
  }

  private get here() {
    return { ...this.all, ...buildParams({ buildingId: this.building?.id, buildingFloorId: this.floor?.id }) };
  }
}
