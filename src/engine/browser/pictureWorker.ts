// Runs beside the page, on a thread of its own.
import { decodePicture } from './decodePicture';
import type { DecodingAnswer, DecodingRequest } from './PictureDecoder';

const makeCanvas = (width: number, height: number) =>
  new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true });

self.onmessage = async ({ data: { id, encoded } }: MessageEvent<DecodingRequest>) => {
  // A failure becomes null, so the request's id still gets its answer.
  const picture = await decodePicture(encoded, makeCanvas).catch(() => null);
  const answer: DecodingAnswer = { id, picture };
  // Moves the pixels' buffer instead of copying it, so this thread can't use it afterwards.
  // Without pixels nothing is moved.
  self.postMessage(answer, { transfer: picture?.pixels ? [picture.pixels.buffer] : [] });
};
