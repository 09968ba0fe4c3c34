import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

const canvas = new OffscreenCanvas(0, 0);
const context = canvas.getContext('2d', { willReadFrequently: true })!;

/**
 * The first message is the URL of the WebAssembly file. Each later message is a picture, and the response is the text
 * of the QR code nearest to its middle.
 */
addEventListener('message', ({ data }: MessageEvent<string | ImageBitmap>) => {
  if (typeof data === 'string') void prepareZXingModule({ overrides: { locateFile: () => data }, fireImmediately: true });
  else
    void read(data)
      .catch(() => undefined)
      .then((text) => postMessage(text));
});

async function read(picture: ImageBitmap): Promise<string | undefined> {
  const { width, height } = picture;
  Object.assign(canvas, { width, height });
  context.drawImage(picture, 0, 0);
  picture.close();
  const codes = await readBarcodes(context.getImageData(0, 0, width, height), { formats: ['QRCode'], textMode: 'Plain' });
  const fromMiddle = ({ position: { topLeft, bottomRight } }: (typeof codes)[number]) =>
    Math.hypot(topLeft.x + bottomRight.x - width, topLeft.y + bottomRight.y - height);
  return codes.sort((one, other) => fromMiddle(one) - fromMiddle(other))[0]?.text;
}
