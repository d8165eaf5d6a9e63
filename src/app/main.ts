import { Panels } from '@/config/Panels';
import { Component } from '@/engine/Component';
import { screen } from '@/engine/screen';
import { Global } from '@/foundation/Global';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { ViewManager } from '@/ui/ViewManager';
import { FguiViewBase } from '@/ui/view/FguiViewBase';
import { Initializer } from './Initializer';

/** Every other UI package is released when its last view closes. */
const KEPT_PACKAGES = ['fgui/base', 'fgui/channel', 'fgui/game', 'fgui/gameEff'];
const SCREEN_EVENTS = ['design-resolution-changed', 'canvas-resize', 'orientation-change'] as const;

/** The main scene's component: brings up the views and the services, and opens the loading panel. */
export class main extends Component {
  override onLoad(): void {
    FguiViewBase.openGUIPackageAutoRelease(KEPT_PACKAGES);
  }

  override start(): void {
    ViewManager.init(Global.RESOLUTION_CONFIG);
    ViewManager.setButtonClickSoundHandler(() => mgrSound.playSound('click'));
    log.log('main.start');
    Initializer.init();

    log.info('游戏版本信息：');
    log.info(`BuildChannel:[${Global.BUILD_CHANNEL}]`);
    log.info(`BuildVersion:[${Global.BUILD_VERSION}]`);
    log.info(`BuildHash:[${Global.BUILD_HASH}]`);
    for (const event of SCREEN_EVENTS) screen.on(event, () => log.log(event));
    ViewManager.openPanel(Panels.PanelLoading);
  }
}
