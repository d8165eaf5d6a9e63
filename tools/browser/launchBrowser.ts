import { execFileSync } from 'node:child_process';
import { mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import packaged from '@sparticuz/chromium';
import { type Browser, chromium } from 'playwright-core';
import { BUILD, ROOT } from '../paths';

const WEBGL = ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'];

const launchPackaged = async (args: string[], env = process.env) =>
  chromium.launch({ executablePath: await packaged.executablePath(), args, env });

/** A bare Linux lacks some libraries, which the package brings along. */
async function launchWithItsLibraries(args: string[]): Promise<Browser> {
  const folder = join(BUILD, 'browser-libraries');
  const archive = readFileSync(join(ROOT, 'node_modules/@sparticuz/chromium/bin/al2023.tar.br'));
  mkdirSync(folder, { recursive: true });
  execFileSync('tar', ['-x', '-C', folder], { input: brotliDecompressSync(archive) });
  return launchPackaged(args, { ...process.env, LD_LIBRARY_PATH: join(folder, 'lib') });
}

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
