import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { chmodSync, existsSync, mkdirSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { readJson } from '../content/files';
import { BUILD, ROOT } from '../paths';

const { version } = readJson<{ version: string }>('node_modules/@sparticuz/chromium/package.json');
const VERSIONS = join(BUILD, 'browser');
const UNPACK = "import('@sparticuz/chromium').then(({ default: packaged }) => packaged.executablePath())";

/** The browser that comes through npm. It is for Linux alone. */
export const BROWSER = join(VERSIONS, version);

/** Whoever finds the folder finds it whole, though runs are broken off, or several begin at once. */
export default function unpackBrowser(): void {
  if (process.platform !== 'linux' || existsSync(BROWSER)) return;
  const draft = join(VERSIONS, randomUUID());
  // The package unpacks into the temporary folder, and its libraries only for such a runtime.
  const env = { ...process.env, TMPDIR: draft, AWS_LAMBDA_JS_RUNTIME: 'nodejs22.x' };
  try {
    mkdirSync(draft, { recursive: true });
    execFileSync(process.execPath, ['--eval', UNPACK], { cwd: ROOT, env });
    chmodSync(join(draft, 'chromium'), 0o755);
    renameSync(draft, BROWSER);
  } catch (error) {
    if (!existsSync(BROWSER)) throw error;
  }
  for (const other of readdirSync(VERSIONS)) {
    if (other !== version) rmSync(join(VERSIONS, other), { recursive: true, force: true, maxRetries: 5 });
  }
}
