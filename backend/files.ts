import { pictures } from './pictures';

export interface StoredFile {
  type: string;
  data: Buffer | string;
}

/** Serves /files/: uploads, and pictures that are drawn on request. */
export class Files {
  private readonly uploads = new Map<string, StoredFile>();

  /** Stores a file and returns its path below /files/. */
  store(folder: string, file: StoredFile): string {
    const ending = file.type.split('/')[1]?.replace(/\W.*/, '') || 'bin';
    const path = `upload/${encodeURIComponent(folder)}/${this.uploads.size + 1}.${ending}`;
    this.uploads.set(path, file);
    return path;
  }

  read(path: string): StoredFile | undefined {
    const upload = this.uploads.get(path);
    if (upload) return upload;
    const [, kind, name] = /^(\w+)\/([^/]+)\.svg$/.exec(path) ?? [];
    const drawn = Object.hasOwn(pictures, kind ?? '') ? pictures[kind](decodeURIComponent(name)) : undefined;
    return drawn ? { type: 'image/svg+xml', data: drawn } : undefined;
  }
}
