/*
 * Sends pictures and packed texts to one worker, and does the work from the page when no usable
 * result comes back. Each request waits under its number until an answer with that number, or
 * null, settles its promise. A worker that was given up is not started again, so all later work
 * goes straight to the fallback.
 */
import { canReadCanvases } from '../render/canvases';
import type { Picture } from '../world';
import DecoderWorker from './decoderWorker?worker&inline';
import { unpackText } from './unpackText';

type Work = { encoded: ArrayBuffer } | { packed: Uint8Array<ArrayBuffer>; format: CompressionFormat };

export interface WorkerRequest {
  id: number;
  work: Work;
}

export interface DecodedPixels extends Picture {
  pixels: Uint8Array<ArrayBuffer>;
}

export interface WorkerAnswer {
  id: number;
  /** Null when the worker couldn't. */
  result: DecodedPixels | string | null;
}

/** A worker that has work and finishes none of it for so long is taken for dead. */
const SILENCE_MILLISECONDS = 5000;

function startWorker(): Worker | null {
  try {
    return canReadCanvases() ? new DecoderWorker() : null;
  } catch {
    return null;
  }
}

async function makeBitmap(encoded: ArrayBuffer): Promise<Picture> {
  // Colours are multiplied by alpha here because the worker's pixels are too, so both ways give
  // the same kind of picture.
  const pixels = await createImageBitmap(new Blob([encoded]), { premultiplyAlpha: 'premultiply' });
  return { width: pixels.width, height: pixels.height, pixels };
}

/** Decodes pictures and unpacks texts on a thread of their own. Where that fails, the page's own does it. */
export class Decoder {
  private worker = startWorker();
  private readonly waiting = new Map<number, (result: WorkerAnswer['result']) => void>();
  private requests = 0;
  private silence = 0;

  constructor() {
    if (!this.worker) return;
    this.worker.onmessage = ({ data: { id, result } }: MessageEvent<WorkerAnswer>) => this.answer(id, result);
    // An error that gets here costs the whole worker. Work that merely fails inside it comes back
    // as null and costs only itself.
    this.worker.onerror = () => this.giveUp();
  }

  async decode(encoded: ArrayBuffer): Promise<Picture> {
    const picture = await this.doAside({ encoded });
    return picture && typeof picture === 'object' ? picture : makeBitmap(encoded);
  }

  async unpackText(packed: Uint8Array<ArrayBuffer>, format: CompressionFormat): Promise<string> {
    const text = await this.doAside({ packed, format });
    return typeof text === 'string' ? text : unpackText(packed, format);
  }

  private async doAside(work: Work): Promise<WorkerAnswer['result']> {
    const { worker } = this;
    if (!worker) return null;
    const request: WorkerRequest = { id: ++this.requests, work };
    return new Promise(resolve => {
      this.waiting.set(request.id, resolve);
      this.watchSilence();
      // The bytes are copied, not transferred, so the caller still has them for the fallback.
      worker.postMessage(request);
    });
  }

  /**
   * Settles whatever still waits with null, which sends each caller to its fallback. Answering the
   * last one also stops the timer.
   */
  private giveUp(): void {
    this.worker?.terminate();
    this.worker = null;
    for (const id of this.waiting.keys()) this.answer(id, null);
  }

  private answer(id: number, result: WorkerAnswer['result']): void {
    this.waiting.get(id)?.(result);
    this.waiting.delete(id);
    this.watchSilence();
  }

  /**
   * Each request and each answer starts the time anew. With three requests at 0 seconds and
   * answers at 4 and 8, the third has until 13.
   */
  private watchSilence(): void {
    clearTimeout(this.silence);
    if (this.waiting.size > 0) this.silence = window.setTimeout(() => this.giveUp(), SILENCE_MILLISECONDS);
  }
}
