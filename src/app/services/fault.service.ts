import { Injectable } from '@angular/core';
import { BackendService } from './request/backend.service';
import { Paging, reply } from './request/readers';
import { ListReply } from './request/reply-envelope';
import { CheckItemTemplate } from './task';

/** What can be found wrong with devices, and how it is repaired. */
@Injectable({ providedIn: 'root' })
export class FaultService extends BackendService {
  readonly findCheckItemList = this.operation(
    'baseUrl3',
    '/check/item/findCheckItemList/{projectId}',
    reply<Paging, ListReply<CheckItemTemplate>>(),
  );
}
