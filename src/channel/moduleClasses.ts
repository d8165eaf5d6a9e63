import { ChannelModuleFavorite } from './modules/ChannelModuleFavorite';
import { ChannelModuleFollow } from './modules/ChannelModuleFollow';
import { ChannelModuleJoinQQGroup } from './modules/ChannelModuleJoinQQGroup';
import { ChannelModuleJumpGameReward } from './modules/ChannelModuleJumpGameReward';
import { ChannelModuleLaunchReward } from './modules/ChannelModuleLaunchReward';
import { ChannelModuleLinkShare } from './modules/ChannelModuleLinkShare';
import { ChannelModuleShortcut } from './modules/ChannelModuleShortcut';
import { ChannelModuleSubscribe } from './modules/ChannelModuleSubscribe';
import { ChannelModuleVideoRecorder } from './modules/ChannelModuleVideoRecorder';
import {
  ChannelModule4399Logo,
  ChannelModuleAgeInfo,
  ChannelModuleChannelMoreGameList,
  ChannelModuleJumpGameList,
  ChannelModuleJumpGameSingle,
  ChannelModuleLeisure,
  ChannelModuleMoreGameBox,
  ChannelModulePrivacyPolicy,
  ChannelModuleTavoMoreGame,
} from './modules/gatedModules';
import {
  ChannelModuleChannelMoreGameSingle,
  ChannelModuleGameClub,
  ChannelModuleGridAd,
  ChannelModuleRecommendation,
  ChannelModuleStyleAd,
} from './modules/overlayModules';

/** The classes that a module's row may name. */
export const channelModuleClasses = () => ({
  ChannelModuleGridAd,
  ChannelModuleTavoMoreGame,
  ChannelModuleFavorite,
  ChannelModuleMoreGameBox,
  ChannelModuleSubscribe,
  ChannelModuleFollow,
  ChannelModuleJumpGameSingle,
  ChannelModuleJumpGameList,
  ChannelModuleJumpGameReward,
  ChannelModuleRecommendation,
  ChannelModuleShortcut,
  ChannelModuleLinkShare,
  ChannelModuleVideoRecorder,
  ChannelModulePrivacyPolicy,
  ChannelModuleLeisure,
  ChannelModuleLaunchReward,
  ChannelModuleStyleAd,
  ChannelModule4399Logo,
  ChannelModuleAgeInfo,
  ChannelModuleGameClub,
  ChannelModuleChannelMoreGameList,
  ChannelModuleChannelMoreGameSingle,
  ChannelModuleJoinQQGroup,
});
