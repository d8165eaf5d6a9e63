import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { MiddlewareHandler } from 'hono';
import { COMPRESSIBLE_CONTENT_TYPE_REGEX } from 'hono/utils/compress';
import { inPieces } from './inPieces';

type Pack = (plain: ArrayBuffer) => Promise<Uint8Array<ArrayBuffer>>;

/** By what a browser accepts, the best first. */
const PACKERS: [encoding: string, pack: Pack][] = [
  ['br', plain => promisify(brotliCompress)(plain, { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } })],
  ['gzip', plain => promisify(gzip)(plain)],
];

/** Compresses each file once. Doing it for each download would let one downloader keep all processors busy. */
export function compressOnce(): MiddlewareHandler {
  const packed = new Map<string, Promise<Uint8Array<ArrayBuffer>>>();
  return async (context, next) => {
    await next();
    const { req: request, res: file } = context;
    const type = file.headers.get('content-type') ?? '';
    if (request.method !== 'GET' || file.status !== 200 || !COMPRESSIBLE_CONTENT_TYPE_REGEX.test(type)) return;

    const accepted = request.header('accept-encoding')?.split(/[\s,;]+/) ?? [];
    const [encoding, pack] = PACKERS.find(([name]) => accepted.includes(name)) ?? [];
    if (encoding && pack) {
      const key = `${encoding} ${request.path} ${file.headers.get('last-modified')}`;
      const packing = packed.get(key) ?? file.arrayBuffer().then(pack);
      packed.set(key, packing);
      packing.catch(() => packed.delete(key));
      if (!file.bodyUsed) await file.body?.cancel();
      const bytes = await packing;
      context.res = new Response(inPieces(bytes), { headers: { 'content-type': type, 'content-encoding': encoding } });
      context.header('content-length', `${bytes.length}`);
    }
    context.header('vary', 'accept-encoding');
  };
}
