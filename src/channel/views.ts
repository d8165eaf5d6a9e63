/*
 * Gathers the channel's panels, items, icons and slot views into one object, keyed by class name.
 * It is wrapped in a function, so the classes are read when it is called and not while this module
 * loads.
 */
import { CustomInviteItem } from './panels/CustomInviteItem';
import { CustomStartRewardItem } from './panels/CustomStartRewardItem';
import { PanelCdk } from './panels/PanelCdk';
import { PanelFollow } from './panels/PanelFollow';
import { PanelInviteReward } from './panels/PanelInviteReward';
import { PanelShortcut } from './panels/PanelShortcut';
import { PanelShortcut2 } from './panels/PanelShortcut2';
import { PanelSideReward } from './panels/PanelSideReward';
import { PanelSubscribe } from './panels/PanelSubscribe';
import { PanelSubscribe2 } from './panels/PanelSubscribe2';
import { PanelWeiXinStartLogin } from './panels/PanelWeiXinStartLogin';
import { PanelWeiXinStartReward } from './panels/PanelWeiXinStartReward';
import { CustomJumpGameIcon } from './promotions/CustomJumpGameIcon';
import { CustomJumpGameRewardItem } from './promotions/CustomJumpGameRewardItem';
import { PanelJumpGameReward } from './promotions/PanelJumpGameReward';
import { CustomChannelSlot } from './slots/CustomChannelSlot';
import { CustomChannelSlotUiJumpGameList } from './slots/CustomChannelSlotUiJumpGameList';
import { CustomChannelSlotUiJumpGameSingle } from './slots/CustomChannelSlotUiJumpGameSingle';
import { CustomChannelSlotUiVideoRecorder } from './slots/CustomChannelSlotUiVideoRecorder';
import * as entryViews from './slots/entryViews';

/**
 * The spread takes in whatever entryViews exports, so a view added there needs no line here, while
 * a view with a file of its own needs both an import and an entry. The keys are the class names
 * themselves, so renaming a class renames its key too.
 */
export const channelViews = () => ({
  ...entryViews,
  CustomChannelSlot,
  CustomChannelSlotUiJumpGameList,
  CustomChannelSlotUiJumpGameSingle,
  CustomChannelSlotUiVideoRecorder,
  CustomInviteItem,
  CustomJumpGameIcon,
  CustomJumpGameRewardItem,
  CustomStartRewardItem,
  PanelCdk,
  PanelFollow,
  PanelInviteReward,
  PanelJumpGameReward,
  PanelShortcut,
  PanelShortcut2,
  PanelSideReward,
  PanelSubscribe,
  PanelSubscribe2,
  PanelWeiXinStartLogin,
  PanelWeiXinStartReward,
});
