import { boot } from '@/app/boot';
import { gameFolder } from '@/engine/browser/gameFolder';
import { showStop } from '@/engine/browser/showStop';
import { NoWebGLError, startInBrowser } from '@/engine/browser/startInBrowser';
import { buildSettings } from '@/foundation/buildSettings';
import { installPageHost } from '@/host/installPageHost';
import { hasHost, publishMiddleware, STAND_IN } from '@/platform/bridge/TavoSdkMiddleware';

const NO_WEBGL = '这个浏览器无法使用 WebGL，游戏画面显示不出来。请开启硬件加速，或换一个浏览器再试。';
const NO_START = '游戏没能启动。请检查网络，然后重试。';

const globals: Record<string, unknown> = globalThis;
const splash = document.getElementById('splash');

function endSplash(): void {
  splash?.classList.add('ended');
  splash?.addEventListener('transitionend', () => splash.remove());
  // A page that is stepped by hand has no time for a fade.
  if (new URLSearchParams(location.search).has('manual')) splash?.remove();
}

function explain(error: unknown): void {
  showStop(error instanceof NoWebGLError ? NO_WEBGL : NO_START, '重试');
  console.error(error);
}

globals.tavo_splash ??= { end: endSplash };

publishMiddleware(globals);

/** Ours stands in, unless a page that embeds the game has brought a host in one of its scripts. */
async function findHost(): Promise<void> {
  await new Promise(resolve => {
    // Before the event, the scripts that follow this one run. One that is added later may miss it.
    document.addEventListener('DOMContentLoaded', resolve);
    window.addEventListener('load', resolve);
    if (document.readyState === 'complete') resolve(null);
  });
  if (hasHost(publishMiddleware(globals))) return;
  await installPageHost(publishMiddleware(globals, STAND_IN), gameFolder, buildSettings.isDevelopment);
}

startInBrowser(boot, findHost()).catch(explain);
