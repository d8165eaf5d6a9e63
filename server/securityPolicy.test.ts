/*
 * Checks that `securityPolicy` gives a page's inline script the same hash whether its lines end in
 * `\n` or `\r\n`.
 */
import { expect, test } from 'vitest';
import { securityPolicy } from './securityPolicy';

test.each([['\n'], ['\r\n']])(
  "the page's script has the hash that a browser finds, with lines that end in %j",
  lineEnd => {
    const html = ['<script>', 'globalThis.ran = 1;', '</script>'].join(lineEnd);
    expect(securityPolicy(html)).toContain("'sha256-4xGmgFEHWLtXSHtUyvadypyBfyqwVRXtfiRGyylvBwI='");
  },
);
