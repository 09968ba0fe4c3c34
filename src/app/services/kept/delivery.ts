import { ScreenName } from '@app/services/refresh.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** Sends items of one kind to the backend. */
export interface Delivery<T> {
  /** Folder for the photos on the file server. */
  folder(hasWaited: boolean): string;
  /** Whether photos that the file server rejects can be sent inside the item. */
  readonly takesPhotos: boolean;
  /** The screens to reload after sending. */
  readonly shownBy: readonly ScreenName[];
  /** Name and subject of the draft in which the user corrects a rejected item. */
  correctionDraft(value: T, id: number): (string | number)[];
  /** Rejects if there is no response. */
  send(value: T, hasWaited: boolean): Promise<ReplyEnvelope>;
  /**
   * Resolves to the part of the item that the backend does not have, or to undefined if it has everything. Rejects if
   * the backend is unreachable.
   */
  findMissing(value: T): Promise<T | undefined>;
}
