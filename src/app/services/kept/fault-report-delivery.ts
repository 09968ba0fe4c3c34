/*
 * Sends fault reports to the backend and works out which devices of a report the backend still
 * lacks. `send` looks up the building and floor if the report has no building, then saves all
 * devices in one request. `findMissing` asks about the same devices, converted in the same way,
 * and reduces the report to those that were not found.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FaultReport, ReportedDevice } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { dayBefore } from '@app/services/utilities';
import { Delivery } from './delivery';

/** Name of the drafts of fault reports. */
export const reportName = 'faultReport';

/** A reported device, with its photos as a list. */
export type SubmittedDevice = Omit<ReportedDevice, 'imageUrl'> & { images: string[] };

export interface SubmittedReport extends Omit<FaultReport, 'faultRepairRecordList'> {
  projectId: number | '';
  /** Time of submission, "YYYY-MM-DD HH:mm". */
  date: string;
  devices: SubmittedDevice[];
}

@Injectable({ providedIn: 'root' })
export class FaultReportDelivery implements Delivery<SubmittedReport> {
  readonly takesPhotos = false;
  readonly shownBy = ['faultRepairPage'] as const;
  private readonly faultService = inject(FaultService);

  folder(): string {
    return 'fault';
  }

  correctionDraft(_report: SubmittedReport, id: number): (string | number)[] {
    return [reportName, id];
  }

  /**
   * Takes `date` out of the report, so that it is not part of the request.
   */
  async send({ devices, date: _date, ...report }: SubmittedReport): Promise<ReplyEnvelope> {
    const place = report.buildingId ? {} : await this.findPlace(report);
    // A lookup that ends in a `Missing` gives an envelope with status 0 and its reason, so `send`
    // resolves. Other failures reject.
    if (isMissing(place)) return { status: 0, msg: place.why };
    // `place` comes last, so its ids replace those of the device; an empty `place` changes
    // nothing.
    const faultRepairRecordList = devices.map((device) => ({ ...toReported(device), ...place }));
    return firstValueFrom(this.faultService.saveFaultRepairRecord({ ...report, ...place, faultRepairRecordList }));
  }

  async findMissing(report: SubmittedReport): Promise<SubmittedReport | undefined> {
    const { projectId, checkPointQrNo, date } = report;
    const missing = await this.faultService.findMissing(
      { projectId, checkPointQrNo, startDate: dayBefore(date) },
      report.devices.map(toReported),
    );
    // `missing` is matched by position: [true, false, true] keeps the first and third device.
    const devices = report.devices.filter((_device, index) => missing[index]);
    return devices.length ? { ...report, devices } : undefined;
  }

  /** Loads the ids of the building and floor, because check points that are stored offline lack them. */
  private async findPlace({ checkPointQrNo: qrNo, projectId }: Pick<SubmittedReport, 'checkPointQrNo' | 'projectId'>) {
    try {
      const [point] = await firstValueFrom(this.faultService.findCheckQrNoList({ qrNo, projectId }));
      // If no check point is found, both ids are empty texts.
      return { buildingId: point?.buildingId ?? '', buildingFloorId: point?.buildingFloorId ?? '' };
    } catch (failure) {
      if (isMissing(failure)) return failure;
      throw failure;
    }
  }
}

/**
 * ['a', 'b'] becomes 'a;b', and an empty list becomes an empty text.
 */
const toReported = ({ images, ...device }: SubmittedDevice): ReportedDevice => ({ ...device, imageUrl: images.join(';') });
