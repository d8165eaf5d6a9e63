/*
 * Checks that `writeWhole` gets over a rename that fails once, and leaves no draft behind.
 */
import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { writeWhole } from './files';

afterEach(() => {
  vi.restoreAllMocks();
  syncBuiltinESMExports();
});

test('a file is written although something holds it for a moment', () => {
  const folder = fs.mkdtempSync(join(tmpdir(), 'vesqora-files-'));
  vi.spyOn(fs, 'renameSync').mockImplementationOnce(() => {
    throw Object.assign(new Error('operation not permitted'), { code: 'EPERM' });
  });
  // `files.ts` imports `renameSync` by name, and such an import sees the spy only after this call.
  syncBuiltinESMExports();
  writeWhole(join(folder, 'page.json'), '{}');
  expect(fs.readdirSync(folder)).toEqual(['page.json']);
  fs.rmSync(folder, { recursive: true });
});
