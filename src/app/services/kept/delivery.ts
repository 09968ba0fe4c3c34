import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** How one kind of what waits on the phone reaches the backend. */
export interface Delivery<T> {
  /** The folder of its photos in the backend's file store. */
  folder(hasWaited: boolean): string;
  /** Whether the backend also takes a photo within the value, for one that the file store refuses. */
  readonly takesPhotos: boolean;
  /** The screens that show it once the backend has it, as the refresh registry names them. */
  readonly shownBy: readonly string[];
  /** The name and the subject of the form in which it is corrected after a refusal, as its `BegunWork` has them. */
  correctedIn(value: T, id: number): (string | number)[];
  /** Fails when no answer comes. */
  send(value: T, hasWaited: boolean): Promise<ReplyEnvelope>;
  /** What the backend lacks of a value whose answer was lost, or nothing when it has all. Fails when it does not say. */
  findMissing(value: T): Promise<T | undefined>;
}
