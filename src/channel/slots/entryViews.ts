// The slot views that are one button at most.
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { defineView } from '@/ui/view/defineView';
import { openModulePanel } from '../modules/ChannelModuleBase';
import { ChannelModuleLaunchReward } from '../modules/ChannelModuleLaunchReward';
import { ChannelModuleLinkShare } from '../modules/ChannelModuleLinkShare';
import { ChannelModuleShortcut } from '../modules/ChannelModuleShortcut';
import { ChannelModuleSubscribe } from '../modules/ChannelModuleSubscribe';
import { SlotUiBase } from './SlotUiBase';

const entry = <Name extends string>(name: Name) =>
  defineView(SlotUiBase, `ui://channel/CustomChannelSlotUi${name}`, () => ({ CC_button: UiButton }));

/**
 * Declares no parts and handles no tap, so it adds nothing to what its layout draws.
 */
export class CustomChannelSlotUi4399Logo extends defineView(SlotUiBase, 'ui://channel/CustomChannelSlotUi4399Logo') {}

/** Empty: the host draws its button over it. */
export class CustomChannelSlotUiGameClub extends defineView(SlotUiBase, 'ui://channel/CustomChannelSlotUiGameClub') {}

export class CustomChannelSlotUiChannelMoreGameList extends entry('ChannelMoreGameList') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.showChannelMoreGame('table');
  }
}

/**
 * Opens a panel of the game itself, where most of its neighbours call the host or a module.
 */
export class CustomChannelSlotUiJumpGameReward extends entry('JumpGameReward') {
  onClickButton(): void {
    openModulePanel('jump_game_reward');
  }
}

/**
 * Goes through the module's instance; while there is none, a tap does nothing.
 */
export class CustomChannelSlotUiLaunchReward extends entry('LaunchReward') {
  onClickButton(): void {
    ChannelModuleLaunchReward.inst?.installSideBar();
  }
}

export class CustomChannelSlotUiLeisure extends entry('Leisure') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.openMoreWonderful();
  }
}

/**
 * Finds its module by id and not through inst. If the lookup yields nothing, the tap is passed
 * over.
 */
export class CustomChannelSlotUiLinkShare extends entry('LinkShare') {
  onClickButton(): void {
    ChannelModuleLinkShare.withId('link_share')?.openShare();
  }
}

export class CustomChannelSlotUiMoreGameBox extends entry('MoreGameBox') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.openChannelMoreGameBox();
  }
}

export class CustomChannelSlotUiPrivacyPolicy extends entry('PrivacyPolicy') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.openAdvancedSetting();
  }
}

export class CustomChannelSlotUiShortcut extends entry('Shortcut') {
  onClickButton(): void {
    ChannelModuleShortcut.withId('shortcut')?.installShortcut(true);
  }
}

/**
 * Calls the bridge directly with a fixed list, while the view below leaves the subscription to its
 * module.
 */
export class CustomChannelSlotUiSubscribe extends entry('Subscribe') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.addSubscribe([1]);
  }
}

export class CustomChannelSlotUiSubscribe2 extends entry('Subscribe2') {
  onClickButton(): void {
    ChannelModuleSubscribe.withId('subscribe2')?.subscribe();
  }
}

export class CustomChannelSlotUiTavoMoreGame extends entry('TavoMoreGame') {
  onClickButton(): void {
    SdkBridgeTavoSDKV7.openTavoMoreGame();
  }
}
