/** A canvas in ordinary memory. A browser that draws without a graphics card may empty it, and says `contextrestored`. */
export function makeCanvas(width: number, height: number): CanvasRenderingContext2D {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('No canvas to draw on');
  return context;
}

let isReadable: boolean | undefined;

function tryReading(): boolean {
  const size = 16;
  const context = makeCanvas(size, size);
  context.fillStyle = '#4080c0';
  context.fillRect(0, 0, size, size);
  const color = [0x40, 0x80, 0xc0, 0xff];
  // A little noise, as some browsers add, can't be seen.
  return context.getImageData(0, 0, size, size).data.every((value, at) => Math.abs(value - color[at % 4]) < 8);
}

/** Some browsers answer with noise when a page reads a canvas, lest it tell one visitor from another. */
export function canReadCanvases(): boolean {
  isReadable ??= tryReading();
  return isReadable;
}

/** Some rows of a canvas, to be uploaded. Plain pixels take the least time. */
export function rowsOf(context: CanvasRenderingContext2D, top: number, height: number): ImageData | HTMLCanvasElement {
  const { canvas } = context;
  if (canReadCanvases()) return context.getImageData(0, top, canvas.width, height);
  const rows = makeCanvas(canvas.width, height);
  rows.drawImage(canvas, 0, -top);
  return rows.canvas;
}
