import type { Page } from '@playwright/test';
import { renderSVG } from 'uqr';

type CameraWindow = Window & { heldLabel?: HTMLImageElement };

/** Simulates a camera. Must be called before the app is opened. */
export async function standInCamera(page: Page) {
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 1080, height: 1920 });
      const context = canvas.getContext('2d')!;
      const stream = canvas.captureStream(10);
      const [track] = stream.getVideoTracks();
      const drawing = setInterval(() => {
        if (track.readyState === 'ended') clearInterval(drawing);
        context.fillStyle = `hsl(30 10% ${60 + Math.random()}%)`;
        context.fillRect(0, 0, 1080, 1920);
        const { heldLabel } = window as CameraWindow;
        if (heldLabel) context.drawImage(heldLabel, 290, 710, 500, 500);
      }, 100);
      return stream;
    };
  });
}

/** Shows a QR code with this text to the simulated camera, or removes it if there is no text. */
export async function holdLabel(page: Page, text?: string) {
  const address = text && `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 3 }))}`;
  await page.evaluate(async (source) => {
    const label = source ? Object.assign(new Image(500, 500), { src: source }) : undefined;
    await label?.decode();
    (window as CameraWindow).heldLabel = label;
  }, address);
}
