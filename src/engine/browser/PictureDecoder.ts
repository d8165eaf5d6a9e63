/*
 * Has pictures decoded by a worker and makes a bitmap from the page when there is no worker or it
 * answers null. Promises wait in a map under their request's number, so answers may come in any
 * order. Losing the worker is final: whatever waits then, and whatever is asked for later, takes
 * the bitmap way.
 */
import { canReadCanvases } from '../render/canvases';
import type { Picture } from '../world';
import PictureWorker from './pictureWorker?worker&inline';

export interface DecodingRequest {
  id: number;
  encoded: ArrayBuffer;
}

export interface DecodedPixels extends Picture {
  pixels: Uint8Array<ArrayBuffer>;
}

export interface DecodingAnswer {
  id: number;
  /** Null when the worker couldn't. */
  picture: DecodedPixels | null;
}

/** A worker that has pictures to decode and finishes none for so long is taken for dead. */
const SILENCE_MILLISECONDS = 5000;

function startWorker(): Worker | null {
  // A worker that can't be constructed is treated like a browser that can't read canvases: there
  // is none.
  try {
    return canReadCanvases() ? new PictureWorker() : null;
  } catch {
    return null;
  }
}

async function makeBitmap(encoded: ArrayBuffer): Promise<Picture> {
  const pixels = await createImageBitmap(new Blob([encoded]), { premultiplyAlpha: 'premultiply' });
  return { width: pixels.width, height: pixels.height, pixels };
}

/** Decodes pictures on a thread of their own. Where that fails, the browser's own bitmaps serve. */
export class PictureDecoder {
  private worker = startWorker();
  private readonly waiting = new Map<number, (picture: Picture | null) => void>();
  private requests = 0;
  private silence = 0;

  constructor() {
    if (!this.worker) return;
    this.worker.onmessage = ({ data: { id, picture } }: MessageEvent<DecodingAnswer>) => this.answer(id, picture);
    this.worker.onerror = () => this.giveUp();
  }

  async decode(encoded: ArrayBuffer): Promise<Picture> {
    return (this.worker && (await this.decodeAside(this.worker, encoded))) || makeBitmap(encoded);
  }

  private decodeAside(worker: Worker, encoded: ArrayBuffer): Promise<Picture | null> {
    const request: DecodingRequest = { id: ++this.requests, encoded };
    return new Promise(resolve => {
      this.waiting.set(request.id, resolve);
      this.watchSilence();
      // Posted without a transfer list, so the encoded bytes stay usable here if a bitmap has to
      // be made of them after all.
      worker.postMessage(request);
    });
  }

  private giveUp(): void {
    this.worker?.terminate();
    this.worker = null;
    // Removing entries while walking a map's keys is allowed, and each one is still met once.
    for (const id of this.waiting.keys()) this.answer(id, null);
  }

  private answer(id: number, picture: Picture | null): void {
    // An answer whose number no longer waits is passed over.
    this.waiting.get(id)?.(picture);
    this.waiting.delete(id);
    this.watchSilence();
  }

  private watchSilence(): void {
    clearTimeout(this.silence);
    // Runs only while something waits, so an idle worker is never taken for dead.
    if (this.waiting.size > 0) this.silence = window.setTimeout(() => this.giveUp(), SILENCE_MILLISECONDS);
  }
}
