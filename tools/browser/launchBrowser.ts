import packaged from '@sparticuz/chromium';
import { type Browser, chromium } from 'playwright-core';

const FLAGS = ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'];

/** A headless browser with WebGL: the one that comes through npm, or where that doesn't run, an installed Chrome. */
export async function launchBrowser(): Promise<Browser> {
  try {
    return await chromium.launch({ executablePath: await packaged.executablePath(), args: FLAGS });
  } catch (error) {
    return chromium.launch({ channel: 'chrome', args: FLAGS }).catch(() => Promise.reject(error));
  }
}
