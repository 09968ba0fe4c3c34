import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** How items of one kind reach the backend. */
export interface Delivery<T> {
  /** The folder of the photos in the backend's file store. */
  folder(hasWaited: boolean): string;
  /** Whether a photo that the file store refuses can be sent within the item. */
  readonly takesPhotos: boolean;
  /** The screens that show the item once the backend has it, as `RefreshService` names them. */
  readonly shownBy: readonly string[];
  /** The name and the subject of the `BegunWork` in which the item is corrected after a refusal. */
  correctedIn(value: T, id: number): (string | number)[];
  /** Fails when there is no reply. */
  send(value: T, hasWaited: boolean): Promise<ReplyEnvelope>;
  /**
   * Resolves to the part of the item that the backend does not have, or to undefined when it has all of it. Fails when the backend
   * can't be asked.
   */
  findMissing(value: T): Promise<T | undefined>;
}
