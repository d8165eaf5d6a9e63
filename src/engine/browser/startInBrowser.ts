import { director } from '../director';
import { SteppedClock } from '../headless/SteppedClock';
import { seededRandom } from '../math/random';
import { PixiDisplay } from '../render/PixiDisplay';
import { resources } from '../resources/resources';
import { mostUsefulRatio, screen } from '../screen';
import { setWorld } from '../world';
import { BrowserAudio } from './BrowserAudio';
import { BrowserClock } from './BrowserClock';
import { BrowserFiles } from './BrowserFiles';
import { Downloads } from './Downloads';
import { editText } from './editText';
import { runFrames } from './frameLoop';
import { listenToInput } from './listenToInput';
import { manualControl } from './manualControl';
import { askToKeepStorage, detectPlatform, http, openSocket, page, storage } from './services';

const CONTEXT_WAIT_MILLISECONDS = 6000;

export class NoWebGLError extends Error {}

function addCanvas(): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; touch-action: none; outline: 0';
  document.body.prepend(canvas);
  return canvas;
}

/** A browser may keep a context that it has taken, and the game would run on behind an empty canvas. */
function watchContext(canvas: HTMLCanvasElement): void {
  let timer = 0;
  canvas.addEventListener('webglcontextlost', () => {
    let wasHidden = document.hidden;
    timer = window.setInterval(() => {
      if (!wasHidden && !document.hidden) page.showStop('游戏画面已中断。', '重新加载');
      wasHidden = document.hidden;
    }, CONTEXT_WAIT_MILLISECONDS);
  });
  canvas.addEventListener('webglcontextrestored', () => clearInterval(timer));
}

function followWindow(canvas: HTMLCanvasElement): void {
  // Only styles know the insets of the safe area, so a hidden element takes them as its padding.
  const gauge = document.createElement('div');
  const insets = ['top', 'right', 'bottom', 'left'].map(edge => `env(safe-area-inset-${edge})`);
  gauge.style.cssText = `position: fixed; visibility: hidden; padding: ${insets.join(' ')}`;
  document.body.append(gauge);

  const measure = () => {
    const { width, height } = canvas.getBoundingClientRect();
    if (width === 0 || height === 0) return;
    const ratio = Math.min(window.devicePixelRatio, mostUsefulRatio(width, height));
    const inset = (edge: string) =>
      ratio * Number.parseFloat(getComputedStyle(gauge).getPropertyValue(`padding-${edge}`));
    screen.safeInsets = { top: inset('top'), right: inset('right'), bottom: inset('bottom'), left: inset('left') };
    screen.resize(Math.round(width * ratio), Math.round(height * ratio));
  };
  window.addEventListener('resize', measure);
  // The insets may come later, without such an event. Of the gauge's boxes only this one includes its padding.
  const follower = new ResizeObserver(() => {
    measure();
    screen.emit('canvas-resize');
  });
  follower.observe(gauge, { box: 'border-box' });
  // A window that moves to a finer screen may keep its size, and then there is no such event.
  const followRatio = () => {
    measure();
    matchMedia(`(resolution: ${devicePixelRatio}dppx)`).addEventListener('change', followRatio, { once: true });
  };
  followRatio();
}

/**
 * Fills the world with the page's things and starts the game on a canvas that covers the window.
 * With `?manual` in the address, time stands still until `vesqoraTest` moves it; `seed` and `now` may follow.
 */
export async function startInBrowser(boot: () => void, waitFor?: Promise<unknown>): Promise<void> {
  // Before all else, since the line has nothing to do.
  const downloads = new Downloads();
  const manifestRequest = downloads.fetchManifest();
  const query = new URLSearchParams(location.search);
  const steppedClock = query.has('manual') ? new SteppedClock(Number(query.get('now') ?? Date.now())) : null;
  const canvas = addCanvas();
  watchContext(canvas);
  const files = new BrowserFiles(downloads);
  const [display, manifest] = await Promise.all([
    PixiDisplay.open(canvas).catch(cause => {
      throw new NoWebGLError('WebGL is not available', { cause });
    }),
    manifestRequest,
    waitFor,
  ]);
  files.onFontInstalled = () => display.forgetGlyphs();

  setWorld({
    clock: steppedClock ?? new BrowserClock(),
    random: steppedClock ? seededRandom(Number(query.get('seed') ?? 1)) : Math.random,
    log: console,
    reportError: error => window.reportError(error),
    platform: detectPlatform(),
    globals: globalThis,
    editText: request => editText(canvas, request),
    // Some people switch it off, and it must not fail at every touch.
    audio: 'AudioContext' in globalThis ? new BrowserAudio(files) : undefined,
    storage,
    files,
    http,
    display,
    page,
    openSocket,
  });
  resources.setManifest(JSON.parse(manifest));
  followWindow(canvas);
  listenToInput(canvas);
  askToKeepStorage();
  document.addEventListener('visibilitychange', () => document.hidden && director.emit('page-hide'));
  window.addEventListener('pagehide', () => director.emit('page-hide'));
  director.start(boot);

  if (steppedClock) globalThis.vesqoraTest = manualControl(steppedClock, files, display);
  else runFrames(display);
}
