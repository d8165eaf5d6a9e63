import { join } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import unpackBrowser, { BROWSER } from './unpackBrowser';

const WEBGL = ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'];

async function launchPackaged(args: string[], env = process.env): Promise<Browser> {
  unpackBrowser();
  return chromium.launch({ executablePath: join(BROWSER, 'chromium'), args, env });
}

/** A bare Linux lacks some libraries, which the package brings along. */
const launchWithItsLibraries = (args: string[]) =>
  launchPackaged(args, { ...process.env, LD_LIBRARY_PATH: join(BROWSER, 'al2023/lib') });

/** Edge comes with Windows. Where neither is found, the last message tells how to get Chrome. */
const launchInstalled = (args: string[]) =>
  chromium.launch({ channel: 'msedge', args }).catch(() => chromium.launch({ channel: 'chrome', args }));

/** A headless browser with WebGL: the one that comes through npm, or where that doesn't run, an installed one. */
export function launchBrowser(switches: string[] = []): Promise<Browser> {
  const args = [...WEBGL, ...switches];
  return launchPackaged(args)
    .catch(() => launchWithItsLibraries(args))
    .catch(cause => launchInstalled(args).catch(error => Promise.reject(new Error(error.message, { cause }))));
}
