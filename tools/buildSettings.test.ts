/*
 * Checks that a build describes itself by its source's time, whatever the clock says.
 */
import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { buildSettings } from './buildSettings';
import { BUILD } from './paths';

afterEach(() => vi.useRealTimers());

test('a build tells the same of itself whenever it is made', () => {
  const now = buildSettings(false);
  vi.setSystemTime(0);
  expect(buildSettings(false)).toEqual(now);
});

test("an archive has its files' time, also when it lies in another project's repository", () => {
  mkdirSync(BUILD, { recursive: true });
  // The folder has no .git of its own, so git fails there and package.json's time steps in.
  const folder = mkdtempSync(join(BUILD, 'archive-'));
  const file = join(folder, 'package.json');
  writeFileSync(file, '{}');
  // The times are in seconds: 1e9 after 1970 is 01:46:40 on 9 September 2001, UTC.
  utimesSync(file, 1e9, 1e9);
  expect(buildSettings(false, folder)).toMatchObject({
    hash: '2001-09-09 01:46:40 +0000-vesqora-unknown',
    time: '2001年09月09日-01时46分40秒',
    isCommitKnown: false,
  });
  rmSync(folder, { recursive: true });
});
