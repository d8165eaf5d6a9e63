import { makeCanvas } from '../render/GlyphAtlas';
import type { Picture } from '../world';
import { decodePicture } from './decodePicture';
import PictureWorker from './pictureWorker?worker&inline';

export interface DecodingRequest {
  id: number;
  encoded: ArrayBuffer;
}

export interface DecodingAnswer {
  id: number;
  /** Null when the worker couldn't. */
  picture: Picture | null;
}

/** Decodes pictures on a thread of their own. What fails there is tried on the page's: not every browser has all. */
export class PictureDecoder {
  private readonly worker = new PictureWorker();
  private readonly waiting = new Map<number, (picture: Picture | null) => void>();
  private requests = 0;
  private isWorking = true;

  constructor() {
    this.worker.onmessage = ({ data: { id, picture } }: MessageEvent<DecodingAnswer>) => this.answer(id, picture);
    this.worker.onerror = () => {
      this.isWorking = false;
      for (const id of this.waiting.keys()) this.answer(id, null);
    };
  }

  async decode(encoded: ArrayBuffer): Promise<Picture> {
    return (this.isWorking && (await this.decodeAside(encoded))) || decodePicture(encoded, makeCanvas);
  }

  private decodeAside(encoded: ArrayBuffer): Promise<Picture | null> {
    const request: DecodingRequest = { id: ++this.requests, encoded };
    return new Promise(resolve => {
      this.waiting.set(request.id, resolve);
      this.worker.postMessage(request);
    });
  }

  private answer(id: number, picture: Picture | null): void {
    this.waiting.get(id)?.(picture);
    this.waiting.delete(id);
  }
}
