import type { KeyValueStore } from '@app/platform/key-value-store';

export type Changes = Record<string, unknown>;

const isPhoto = (part: unknown): part is string => typeof part === 'string' && part.startsWith('data:');

/** Stands for a photo in the text of a value. */
interface PhotoName {
  photo: string;
}

const nameIn = (part: unknown): string | undefined => (part as Partial<PhotoName> | null)?.photo;
let named = 0;

/**
 * A value that is kept on the phone under one key, as a text. Its photos lie beside it, each written once, whatever else
 * changes.
 */
export class KeptValue<T> {
  /** The names of those that are stored, by what they show. */
  private photos = new Map<string, string>();
  private text?: string;

  constructor(
    private readonly store: KeyValueStore,
    readonly key: string,
  ) {}

  async read(): Promise<T | undefined> {
    const [text, photos] = await Promise.all([this.store.get<string>(this.key), this.store.find<string>(this.photoKey(''))]);
    this.photos = new Map([...photos].map(([key, photo]) => [photo, key.slice(this.photoKey('').length)]));
    this.text = text;
    if (text === undefined) return undefined;
    return JSON.parse(text, (_key, part: unknown) => photos.get(this.photoKey(nameIn(part) ?? '')) ?? part) as T;
  }

  /** Takes a value for the one that needs no keeping: only what differs from it does. */
  begin(value?: T): void {
    this.changes(value);
    this.photos.clear();
  }

  /** Keeps the value, together with other changes of the store or not at all. Without a value nothing is kept any more. */
  async write(value?: T, others: Changes = {}): Promise<void> {
    const changes = { ...this.changes(value), ...others };
    if (!Object.keys(changes).length) return;
    try {
      await this.store.write(changes);
    } catch (error) {
      this.text = undefined;
      this.photos.clear();
      throw error;
    }
  }

  changes(value?: T): Changes {
    const changes: Changes = {};
    const used = new Set<string>();
    const name = (photo: string): PhotoName => {
      let known = this.photos.get(photo);
      if (!known) {
        this.photos.set(photo, (known = `${Date.now()}-${++named}`));
        changes[this.photoKey(known)] = photo;
      }
      used.add(known);
      return { photo: known };
    };
    const text =
      value === undefined ? undefined : JSON.stringify(value, (_key, part: unknown) => (isPhoto(part) ? name(part) : part));
    for (const [photo, known] of this.photos) {
      if (used.has(known)) continue;
      changes[this.photoKey(known)] = undefined;
      this.photos.delete(photo);
    }
    if (text !== this.text) changes[this.key] = this.text = text;
    return changes;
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
  JSON.parse(JSON.stringify(value, (_key, part: unknown) => (part === photo ? address : part))) as T;
