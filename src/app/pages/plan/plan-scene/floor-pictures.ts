import { ImageSource, Texture } from 'pixi.js';
import { Size } from './plan-view';

export interface Picture extends Size {
  texture: Texture;
}

/** Maximum texture size of all phones in pixels. Larger pictures are scaled down. */
const maxSide = 4096;
/** A large picture takes 64 MB of memory. */
const maxCached = 3;

/** Loads pictures by URL, and caches those that were shown last. */
export class FloorPictures {
  /** The picture that was shown last is at the end. */
  private readonly pictures = new Map<string, Promise<Picture>>();

  get(address: string): Promise<Picture> {
    const picture = this.pictures.get(address) ?? load(address);
    this.pictures.delete(address);
    this.pictures.set(address, picture);
    picture.catch(() => this.pictures.delete(address));
    if (this.pictures.size > maxCached) this.drop(this.pictures.keys().next().value!);
    return picture;
  }

  clear(): void {
    for (const address of this.pictures.keys()) this.drop(address);
  }

  private drop(address: string): void {
    this.pictures.get(address)?.then(
      ({ texture }) => texture.destroy(true),
      () => undefined,
    );
    this.pictures.delete(address);
  }
}

export async function load(address: string): Promise<Picture> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = address;
  await image.decode();
  const { naturalWidth: width, naturalHeight: height } = image;
  const reduction = Math.min(1, maxSide / Math.max(width, height));
  const resource = await createImageBitmap(image, { resizeWidth: width * reduction, resizeHeight: height * reduction });
  return { width, height, texture: new Texture({ source: new ImageSource({ resource, autoGenerateMipmaps: true }) }) };
}
