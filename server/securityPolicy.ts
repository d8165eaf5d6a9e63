import { createHash } from 'node:crypto';

const INLINE_SCRIPT = /<script>(.*?)<\/script>/gs;
/** Browsers read each as `\n`, and hash what they have read. */
const LINE_END = /\r\n?/g;

/** The strictest policy under which the game plays whole. The page's inline scripts are known by their hashes. */
export function securityPolicy(html: string): string {
  const hashes = [...html.replace(LINE_END, '\n').matchAll(INLINE_SCRIPT)].map(
    ([, script]) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );
  return [
    "default-src 'self'",
    ["script-src 'self'", ...hashes].join(' '),
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob:",
    "worker-src 'self' blob:",
  ].join('; ');
}
