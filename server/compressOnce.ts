import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { MiddlewareHandler } from 'hono';
import { COMPRESSIBLE_CONTENT_TYPE_REGEX } from 'hono/utils/compress';

/** Compresses each file once. Doing it for each download would let one downloader keep all processors busy. */
export function compressOnce(): MiddlewareHandler {
  const packed = new Map<string, Promise<Uint8Array<ArrayBuffer>>>();
  return async (context, next) => {
    await next();
    const { req: request, res: file } = context;
    const type = file.headers.get('content-type') ?? '';
    if (request.method !== 'GET' || file.status !== 200 || !COMPRESSIBLE_CONTENT_TYPE_REGEX.test(type)) return;

    if (request.header('accept-encoding')?.includes('gzip')) {
      const key = `${request.path} ${file.headers.get('last-modified')}`;
      const bytes = packed.get(key) ?? file.arrayBuffer().then(plain => promisify(gzip)(plain));
      packed.set(key, bytes);
      bytes.catch(() => packed.delete(key));
      if (!file.bodyUsed) await file.body?.cancel();
      context.res = new Response(await bytes, { headers: { 'content-type': type, 'content-encoding': 'gzip' } });
      context.header('content-length', undefined);
    }
    context.header('vary', 'accept-encoding');
  };
}
