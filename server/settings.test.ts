/*
 * Feeds readSettings three inputs it can't accept, and checks that the error names the file before
 * the reason.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { readSettings } from './settings';

test.each([
  ['a comma too many', '{ "proxies": [], }', 'SyntaxError: '],
  ['an unknown key', '{ "proxy": [] }', '× Invalid key: '],
  ['only a folder in its place', undefined, 'Error: EISDIR'],
])('a settings file with %s is named', (_case, text, reason) => {
  const folder = mkdtempSync(join(tmpdir(), 'vesqora-settings-'));
  // The row without text passes the folder itself, so reading fails before any parsing.
  const file = text ? join(folder, 'settings.json') : folder;
  if (text) writeFileSync(file, text);
  // toThrow looks for a part of the message, so a reason need only be its beginning.
  expect(() => readSettings(file)).toThrow(`${file}:\n${reason}`);
  rmSync(folder, { recursive: true });
});
