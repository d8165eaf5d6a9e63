import type { Picture } from '../world';

type Canvas = Pick<CanvasRenderingContext2D, 'drawImage' | 'getImageData'>;

/**
 * Makes pixels of an encoded picture as the graphics card takes them. A browser would also upload its own bitmaps, but
 * converts them first, which holds up the frame many times as long.
 */
export async function decodePicture(
  encoded: ArrayBuffer,
  makeCanvas: (width: number, height: number) => Canvas | null,
): Promise<Picture> {
  const bitmap = await createImageBitmap(new Blob([encoded]));
  const { width, height } = bitmap;
  const canvas = makeCanvas(width, height);
  if (!canvas) throw new Error('No canvas to decode on');
  canvas.drawImage(bitmap, 0, 0);
  bitmap.close();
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
