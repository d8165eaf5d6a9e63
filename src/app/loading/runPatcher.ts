/*
 * Decides by platform whether patches are looked for, and turns the updater's messages into calls
 * on the loading screen. `runPatcher` picks the way, `onUiMsg` translates each message, and
 * `shareDownloaded` works out the bar's position. Where there is no updater, `onFinished` is
 * called before `runPatcher` returns, so the caller must be ready for it.
 */
import { clamp } from '@/engine/math/scalar';
import type { Node } from '@/engine/Node';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { Tools } from '@/foundation/Tools';
import { type DownloadProgress, UPDATER_UI_MSG, UpdaterScript } from '@/platform/patcher/UpdaterScript';

export interface PatcherScreen {
  showProgress(percent: number, prefix: string): void;
  /** Not called when patches were applied: the game then starts again. */
  onFinished(): void;
}

/** The app looks for patches, a developer's desktop acts as if it did, and a page has none. */
export function runPatcher(owner: Node, screen: PatcherScreen): void {
  const { isNative, os } = world.platform;
  const isH5 = Tools.isPlatformH5();
  const createPatcher = () => new UpdaterScript(owner, (message, data) => onUiMsg(screen, message, data));
  log.info('isNative', isNative, 'isPlatformH5', isH5);
  if (isNative && !isH5) {
    log.info('  原生平台，启动Updater。');
    createPatcher().startUpdate();
    return;
  }

  log.info('  h5平台，直接进入游戏', os);
  if (os === 'windows') createPatcher().simulateUpdate(10, 20);
  else screen.onFinished();
}

/**
 * A message without a case here is only logged, and progress without data leaves the bar where it
 * is.
 */
function onUiMsg(screen: PatcherScreen, message: UPDATER_UI_MSG, data?: Partial<DownloadProgress>): void {
  log.info('Updater.onUiMsg msg=[%s] data=[%s]', message, JSON.stringify(data));
  switch (message) {
    case UPDATER_UI_MSG.GET_VERSION_START:
      screen.showProgress(0, '正在检查版本：');
      break;
    case UPDATER_UI_MSG.DOWNLOAD_PROGRESS:
      if (data) screen.showProgress(100 * shareDownloaded(data), '正在下载补丁：');
      break;
    case UPDATER_UI_MSG.DOWNLOAD_SUCCESS:
      screen.showProgress(100, '更新完毕：');
      break;
    case UPDATER_UI_MSG.ENTER_NEXT_SCENE:
      screen.onFinished();
      break;
  }
}

/**
 * Patches before the current one count as whole: with 4 patches, index 1 and half its bytes, the
 * share is (0.5 + 1) / 4 = 0.375. A missing or zero count is taken as 1, which avoids dividing by
 * zero.
 */
function shareDownloaded({ bytePercent = 0, patchCount, patchIdx = 0 }: Partial<DownloadProgress>): number {
  return clamp((clamp(bytePercent, 0, 1) + patchIdx) / (patchCount || 1), 0, 1);
}
