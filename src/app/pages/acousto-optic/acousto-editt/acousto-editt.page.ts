/*
 * Edits an alarm that arrives as JSON in the route. `RecordForm` opens the record by its ID, reads
 * the current values from the backend into the form, and passes the values to `save` on submit.
 * The row from the route supplies the location and stands in when the reply holds no alarm.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { AcoustoOpticsService, LinkageDevice } from '@app/services/acousto-optics.service';
import { RecordForm } from '@app/services/kept/record-form';
import { isMissing } from '@app/services/request/readers';
import { ScanType } from '@app/services/scanned-code';
import { AlarmForm, AlarmValues, valuesOf } from '../alarm-form/alarm-form';

/** Form to edit an alarm and its linked devices. The location is read-only. */
@Component({
  selector: 'app-acousto-editt',
  templateUrl: 'acousto-editt.page.html',
  providers: [LabelScan],
  standalone: false,
})
export class AcoustoEdittPage implements OnInit {
  /**
   * Without the parameter this is an empty object, so the ID is undefined and the location an
   * empty text.
   */
  readonly detail = JSON.parse(inject(ActivatedRoute).snapshot.queryParamMap.get('item') ?? '{}') as LinkageDevice;
  readonly form = new AlarmForm();
  private readonly service = inject(AcoustoOpticsService);
  readonly record = new RecordForm<AlarmValues>('alarm', {
    // Hands a missing reply on unchanged, so the row from the route is not mistaken for fresh
    // values. It serves as a fallback only when a reply came without `linkageDevice`.
    read: () =>
      this.service
        .findLinkageDeviceView({ ...this.detail, pageIndex: 1, pageSize: 0 })
        .pipe(map((reply) => (isMissing(reply) ? reply : valuesOf(reply.more?.linkageDevice ?? this.detail, reply.rows)))),
    fields: { read: () => this.form.value, show: (values) => this.form.show(values) },
    findProblem: () => this.form.findProblem(),
    save: (values) => this.save(values),
  });
  private readonly scanner = inject(LabelScan);

  get location(): string {
    const { buildingName, floorName, pointLocation } = this.detail;
    return [buildingName, floorName, pointLocation].filter(Boolean).join(' ');
  }

  ngOnInit(): void {
    void this.record.open(this.detail.id);
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, ScanType.Code);
  }

  vaild(): Promise<void> {
    // These texts equal the `constructorName` of the three pages that show the alarm. Rename them
    // together.
    const shownBy = ['AcoustoDetailsPage', 'AcoustoDevicePage', 'AcoustoEditListPage'] as const;
    return this.record.submit({ done: '编辑成功', refused: '编辑失败', shownBy });
  }

  /**
   * Fills a separate form to convert the given values, so the result does not depend on the form
   * on the screen. The links are sent as pairs: alarm 5 with devices 8 and 9 gives {5, 8} and {5,
   * 9}, and no links give an empty list.
   */
  private save(values: AlarmValues) {
    const { id } = this.detail;
    const form = new AlarmForm();
    form.show(values);
    const linkageDeviceRelationList = values.links.map((device) => ({ linkageDeviceId: id, deviceId: device.id }));
    return this.service.updateLinkageDevice({ id, ...form.entered, linkageDeviceRelationList });
  }
}
