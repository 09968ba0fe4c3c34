import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Emits the number of unread messages for the badge on the messages tab. */
@Injectable({ providedIn: 'root' })
export class StoreService {
  readonly sender = new Subject<number>();
}
