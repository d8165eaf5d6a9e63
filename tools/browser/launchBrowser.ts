import { tmpdir } from 'node:os';
import { join } from 'node:path';
import packaged, { inflate } from '@sparticuz/chromium';
import { type Browser, chromium } from 'playwright-core';
import { ROOT } from '../paths';

const args = ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'];

const launchPackaged = async (env = process.env) =>
  chromium.launch({ executablePath: await packaged.executablePath(), args, env });

/** A bare Linux lacks some libraries, which the package brings along. */
async function launchWithItsLibraries(): Promise<Browser> {
  await inflate(join(ROOT, 'node_modules/@sparticuz/chromium/bin/al2023.tar.br'));
  return launchPackaged({ ...process.env, LD_LIBRARY_PATH: join(tmpdir(), 'al2023', 'lib') });
}

/** A headless browser with WebGL: the one that comes through npm, or where that doesn't run, an installed Chrome. */
export function launchBrowser(): Promise<Browser> {
  return launchPackaged()
    .catch(launchWithItsLibraries)
    .catch(error => chromium.launch({ channel: 'chrome', args }).catch(() => Promise.reject(error)));
}
