import { CheckRecordDelivery } from './check-record-delivery';
import { Delivery } from './delivery';
import { FaultReportDelivery } from './fault-report-delivery';

/** The delivery of each kind of item. `Outbox.submit` accepts only the kinds that are entered here. */
export const deliveries = { checkRecord: CheckRecordDelivery, faultReport: FaultReportDelivery };

export type Kind = keyof typeof deliveries;

/** The value of an item of a kind. */
export type HandedIn<K extends Kind> = InstanceType<(typeof deliveries)[K]> extends Delivery<infer T> ? T : never;
