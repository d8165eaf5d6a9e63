import { Component } from '@/engine/Component';
import { director } from '@/engine/director';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { world } from '@/engine/world';
import { isMap } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';

/** The start scene's component: loads the main scene while the host shows its splash. */
export class start extends Component {
  override start(): void {
    if (!director.loadScene('main', finish)) finish(new Error('There is no main scene.'));
  }
}

function finish(error: Error | null): void {
  if (error) {
    log.error('游戏加载失败！', error);
    world.page?.showStop('游戏加载失败！请检查网络。', '重试');
    endSplash();
    return;
  }
  log.log('游戏加载完毕！');
  // On a slow line the screen would be black until the loading screen's pictures have come.
  resources.load('fgui/load', JsonAsset, endSplash);
}

function endSplash(): void {
  const splash = world.globals.tavo_splash;
  if (isMap(splash) && typeof splash.end === 'function') splash.end();
}
