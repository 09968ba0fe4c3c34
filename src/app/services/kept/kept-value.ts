import type { KeyValueStore } from '@app/platform/key-value-store';
import { forgetNulls } from '@app/services/request/reply-envelope';

export type Changes = Record<string, unknown>;
export type StoreChanges = (changes: Changes) => Promise<void>;

const isPhoto = (part: unknown): part is string => typeof part === 'string' && part.startsWith('data:image/');

/** Stores null for missing fields, because some records must be sent with all their fields. */
const withNull = (name: string, part: unknown) => (name ? (part ?? null) : part);

let named = 0;

/**
 * Stores a value on the phone as JSON. Its photos are stored under their own keys, so that they are not written again
 * with each change.
 */
export class KeptValue<T> {
  /** The stored JSON and photos, by their keys. undefined if it is not known whether storing has succeeded. */
  private stored = new Map<string, string | undefined>();
  /** The key of each photo, also of photos that are not stored yet. */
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

  /** Sets the initial value. Only values that differ from it are stored. */
  begin(value?: T): void {
    const text = this.partsOf(value).get(this.key);
    // The photos of the initial value are stored together with the first change.
    this.stored = new Map(text === undefined ? [] : [[this.key, text]]);
  }

  /**
   * Stores the value, or deletes the stored one if `value` is undefined. `store` can write other changes in the same
   * transaction.
   */
  async write(value?: T, store: StoreChanges = (changes) => this.store.write(changes)): Promise<void> {
    const parts = this.partsOf(value);
    const isSame = parts.size > 0 && parts.get(this.key) === this.stored.get(this.key);
    const changes = isSame ? {} : this.changesTo(parts);
    // Set before storing, because `write` may be called again in the meantime.
    if (!isSame) this.stored = parts;
    try {
      await store(changes);
    } catch (error) {
      for (const key of Object.keys(changes)) this.stored.set(key, undefined);
      throw error;
    }
  }

  /** Splits a value into its JSON and its photos, by their keys. */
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

/** Returns the photos in a value that are not uploaded yet. */
export function photosIn(value: unknown): string[] {
  const photos = new Set<string>();
  JSON.stringify(value, (_key, part: unknown) => (isPhoto(part) ? void photos.add(part) : part));
  return [...photos];
}

/** Returns the value with a photo replaced by its URL. */
export const withPhotoUrl = <T>(value: T, photo: string, address: string): T =>
  forgetNulls(
    JSON.parse(JSON.stringify(value, (name, part: unknown) => (part === photo ? address : withNull(name, part)))) as object,
    true,
  ) as T;
