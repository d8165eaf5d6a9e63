// Runs beside the page, on a thread of its own.
import type { DecodedPixels, WorkerAnswer, WorkerRequest } from './Decoder';
import { unpackText } from './unpackText';

/**
 * Makes pixels of an encoded picture as the graphics card takes them. A browser would also upload its own bitmaps, but
 * converts them first, which holds up the frame many times as long.
 */
async function decode(encoded: ArrayBuffer): Promise<DecodedPixels | null> {
  const bitmap = await createImageBitmap(new Blob([encoded]));
  const { width, height } = bitmap;
  const canvas = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true });
  canvas?.drawImage(bitmap, 0, 0);
  bitmap.close();
  if (!canvas) return null;
  const { data } = canvas.getImageData(0, 0, width, height);
  for (let at = 0; at < data.length; at += 4) {
    const alpha = data[at + 3];
    if (alpha === 255) continue;
    data[at] *= alpha / 255;
    data[at + 1] *= alpha / 255;
    data[at + 2] *= alpha / 255;
  }
  return { width, height, pixels: new Uint8Array(data.buffer) };
}

self.onmessage = async ({ data: { id, work } }: MessageEvent<WorkerRequest>) => {
  const result = await ('packed' in work ? unpackText(work.packed, work.format) : decode(work.encoded)).catch(
    () => null,
  );
  const answer: WorkerAnswer = { id, result };
  self.postMessage(answer, { transfer: result && typeof result === 'object' ? [result.pixels.buffer] : [] });
};
