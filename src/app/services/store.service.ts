import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Brings the unread total to the badge of the messages tab; the last number published is the one shown. */
@Injectable({ providedIn: 'root' })
export class StoreService {
  readonly sender = new Subject<number>();
}
