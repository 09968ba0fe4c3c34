/*
 * Maps the paths of the fault screens to dynamic imports, so that each module is fetched when its
 * loader is called. The keys must agree with the navigation targets in the pages, such as
 * `/appoint` in the list's `batches`.
 */
import { screens } from '@app/screen';

export const faultRoutes = screens('fault', {
  'fault-repair': () => import('./fault-repair/fault-repair.module').then((m) => m.FaultRepairPageModule),
  'add-fault': () => import('./add-fault/add-fault.module').then((m) => m.AddFaultPageModule),
  'orders-details': () => import('./orders-details/orders-details.module').then((m) => m.OrdersDetailsPageModule),
  appoint: () => import('./appoint/appoint.module').then((m) => m.AppointPageModule),
  repair: () => import('./operation/repair/repair.module').then((m) => m.RepairPageModule),
  pass: () => import('./operation/pass/pass.module').then((m) => m.PassPageModule),
  reject: () => import('./operation/reject/reject.module').then((m) => m.RejectPageModule),
});
