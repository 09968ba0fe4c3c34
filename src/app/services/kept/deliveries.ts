import { CheckRecordDelivery } from './check-record-delivery';
import { Delivery } from './delivery';
import { FaultReportDelivery } from './fault-report-delivery';

/** All kinds of what waits on the phone. The outbox takes no other. */
export const deliveries = { checkRecord: CheckRecordDelivery, faultReport: FaultReportDelivery };

export type Kind = keyof typeof deliveries;

/** What is handed in of a kind. */
export type HandedIn<K extends Kind> = InstanceType<(typeof deliveries)[K]> extends Delivery<infer T> ? T : never;
