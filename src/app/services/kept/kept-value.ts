import type { KeyValueStore } from '@app/platform/key-value-store';
import { forgetNulls } from '@app/services/request/reply-envelope';

export type Changes = Record<string, unknown>;
export type StoreChanges = (changes: Changes) => Promise<void>;

const isPhoto = (part: unknown): part is string => typeof part === 'string' && part.startsWith('data:image/');

/** Some records are to be sent as they came: a field without a value must still be there. */
const withNull = (name: string, part: unknown) => (name ? (part ?? null) : part);

let named = 0;

/**
 * A value that is kept on the phone under one key, as a text. Its photos lie beside it, each written once, whatever else
 * changes: in the text stand their keys.
 */
export class KeptValue<T> {
  /** The text and the photos that the phone has of it, by their keys; undefined where that is not known. */
  private stored = new Map<string, string | undefined>();
  /** Under which key each photo lies, or would. */
  private readonly photoKeys = new Map<string, string>();

  constructor(
    private readonly store: KeyValueStore,
    readonly key: string,
  ) {}

  async read(): Promise<T | undefined> {
    const [text, photos] = await Promise.all([this.store.get<string>(this.key), this.store.find<string>(this.photoKey(''))]);
    if (text === undefined) return undefined;
    this.stored = new Map([...photos, [this.key, text]]);
    for (const [key, photo] of photos) this.photoKeys.set(photo, key);
    return forgetNulls(JSON.parse(text, (_key, part: unknown) => photos.get(part as string) ?? part) as object, true) as T;
  }

  /** Sets the initial value, which is not stored: only a value that differs from it is. */
  begin(value?: T): void {
    const text = this.partsOf(value).get(this.key);
    // The photos of the initial value are stored together with the first change.
    this.stored = new Map(text === undefined ? [] : [[this.key, text]]);
  }

  /**
   * Stores the value, or removes the stored one when there is no value. `store` may write other changes in the same transaction, for
   * example those of a second `KeptValue`.
   */
  async write(value?: T, store: StoreChanges = (changes) => this.store.write(changes)): Promise<void> {
    const parts = this.partsOf(value);
    const isSame = parts.size > 0 && parts.get(this.key) === this.stored.get(this.key);
    const changes = isSame ? {} : this.changesTo(parts);
    // Another call may come before this one is written.
    if (!isSame) this.stored = parts;
    try {
      await store(changes);
    } catch (error) {
      for (const key of Object.keys(changes)) this.stored.set(key, undefined);
      throw error;
    }
  }

  /** The text and the photos of a value, by their keys. */
  private partsOf(value?: T): Map<string, string | undefined> {
    const parts = new Map<string, string | undefined>();
    const text = JSON.stringify(value, (name, part: unknown) => {
      if (!isPhoto(part)) return withNull(name, part);
      const key = this.photoKeys.get(part) ?? this.photoKey(`${Date.now()}-${++named}`);
      this.photoKeys.set(part, key);
      parts.set(key, part);
      return key;
    }) as string | undefined;
    return text === undefined ? parts : parts.set(this.key, text);
  }

  private changesTo(parts: Map<string, string | undefined>): Changes {
    const gone = [...this.stored.keys()].filter((key) => !parts.has(key)).map((key) => [key, undefined]);
    const written = [...parts].filter(([key, part]) => this.stored.get(key) !== part);
    return Object.fromEntries([...gone, ...written]) as Changes;
  }

  private photoKey(name: string): string {
    return `photo/${this.key}/${name}`;
  }
}

/** The photos within a value that have no address yet. */
export function photosIn(value: unknown): string[] {
  const photos = new Set<string>();
  JSON.stringify(value, (_key, part: unknown) => (isPhoto(part) ? void photos.add(part) : part));
  return [...photos];
}

/** The value with an address in the place of a photo. */
export const withAddress = <T>(value: T, photo: string, address: string): T =>
  forgetNulls(
    JSON.parse(JSON.stringify(value, (name, part: unknown) => (part === photo ? address : withNull(name, part)))) as object,
    true,
  ) as T;
