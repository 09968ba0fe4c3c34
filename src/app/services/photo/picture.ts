import { Watermark } from './watermark';

const maxHeight = 1200;

/** Returns the picture as JPEG data URL, scaled down for the backend, with the watermark in a black band below. */
export async function drawPicture(source: Blob, quality: number, watermark?: Watermark): Promise<string> {
  const picture = await createImageBitmap(source);
  const canvas = document.createElement('canvas');
  try {
    const scale = Math.min(1, maxHeight / picture.height);
    const height = Math.min(picture.height, maxHeight);
    canvas.width = Math.max(1, Math.trunc(picture.width * scale));
    canvas.height = height + (watermark?.height ?? 0);
    const context = canvas.getContext('2d', { alpha: false });
    if (!context) throw new Error('No canvas to draw the picture on');
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, height);
    context.font = '18pt "Microsoft YaHei", sans-serif';
    context.fillStyle = 'rgba(255,206,67,1)';
    watermark?.lines.forEach(({ text, x, y }) => context.fillText(text, x, height + y));
    return canvas.toDataURL('image/jpeg', quality);
  } finally {
    // Frees the memory at once. Phones would keep the pixels for a long time.
    picture.close();
    canvas.width = canvas.height = 0;
  }
}
