import { Injectable } from '@angular/core';
import { BackendService, Operation } from './request/backend.service';
import { ListReply } from './request/reply-envelope';
import { CheckItemTemplate } from './task';

/** What can be found wrong with devices, and how it is repaired. */
@Injectable({ providedIn: 'root' })
export class FaultService extends BackendService {
  readonly findCheckItemList: Operation<{ pageIndex: number; pageSize: number }, ListReply<CheckItemTemplate>> = this.operation(
    'baseUrl3',
    '/check/item/findCheckItemList/{projectId}',
    { body: (query) => ({ projectId: this.state.projectId, ...query }) },
  );
}
