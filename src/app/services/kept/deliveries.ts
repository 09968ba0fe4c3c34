import { CheckRecordDelivery } from './check-record-delivery';
import { Delivery } from './delivery';
import { FaultReportDelivery } from './fault-report-delivery';

/** The `Delivery` class for each kind of item that the `Outbox` can send. */
export const deliveries = { checkRecord: CheckRecordDelivery, faultReport: FaultReportDelivery };

export type Kind = keyof typeof deliveries;

/** The content of an item of kind `K`. */
export type Submitted<K extends Kind> = InstanceType<(typeof deliveries)[K]> extends Delivery<infer T> ? T : never;
