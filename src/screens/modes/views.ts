/*
 * Gathers the view classes of the mode screens into one record, from the camp, ranking, arena,
 * shop and realm to the stage, story, mail, settings, announcement, debug picker and VIP folders.
 * The classes come in through the imports and go out through a single function, under the names
 * they were imported by. It creates no view and keeps no state; whoever calls the function decides
 * what to do with the classes. Both the panels and the item components used inside them are
 * listed.
 */
import { CustomAnnouncementItem } from './announcements/CustomAnnouncementItem';
import { CustomAnnouncementItemLabel } from './announcements/CustomAnnouncementItemLabel';
import { PanelAnnounceMent } from './announcements/PanelAnnounceMent';
import { CustomPvpOpponentItem } from './arena/CustomPvpOpponentItem';
import { CustomPvpRankItem } from './arena/CustomPvpRankItem';
import { CustomPvpSeasonRewardItem } from './arena/CustomPvpSeasonRewardItem';
import { PanelPvp } from './arena/PanelPvp';
import { PanelPvpOpponentList } from './arena/PanelPvpOpponentList';
import { PanelPvpSeasonReward } from './arena/PanelPvpSeasonReward';
import { PanelPvpSettlement } from './arena/PanelPvpSettlement';
import { CustomMainCampPage } from './camp/CustomMainCampPage';
import { CustomPickerAddItem } from './debug/pickers/CustomPickerAddItem';
import { CustomPickerItem } from './debug/pickers/CustomPickerItem';
import { CustomPickerItemBig } from './debug/pickers/CustomPickerItemBig';
import { PanelLabelEdit } from './debug/pickers/PanelLabelEdit';
import { PanelPicker } from './debug/pickers/PanelPicker';
import { PanelPickerAddItem } from './debug/pickers/PanelPickerAddItem';
import { PanelPickerBig } from './debug/pickers/PanelPickerBig';
import { CustomeEmailItem } from './mail/CustomeEmailItem';
import { PanelEmail } from './mail/PanelEmail';
import { PanelEmailDetail } from './mail/PanelEmailDetail';
import { CustomRankTop3Item } from './ranking/CustomRankTop3Item';
import { CustomStageRankItem } from './ranking/CustomStageRankItem';
import { PanelStageRank } from './ranking/PanelStageRank';
import { CustomSecretRealm } from './realm/CustomSecretRealm';
import { PanelSecretRealm } from './realm/PanelSecretRealm';
import { CustomSetttingSlider } from './settings/CustomSetttingSlider';
import { PanelResetRecord } from './settings/PanelResetRecord';
import { PanelSetting } from './settings/PanelSetting';
import { CustomShopItem } from './shop/CustomShopItem';
import { PanelShop } from './shop/PanelShop';
import { CustomMainStagePage } from './stage/CustomMainStagePage';
import { CustomStageDropItem } from './stage/CustomStageDropItem';
import { CustomStageItem } from './stage/CustomStageItem';
import { PanelEnergy } from './stage/PanelEnergy';
import { PanelStageDropDetail } from './stage/PanelStageDropDetail';
import { PanelStartPlot } from './story/PanelStartPlot';
import { PanelUnlockNewPlayMethod } from './story/PanelUnlockNewPlayMethod';
import { CustomVIPOnePrivilege } from './vip/CustomVIPOnePrivilege';
import { CustomVIPPrivilege } from './vip/CustomVIPPrivilege';
import { PanelVip } from './vip/PanelVip';

/**
 * A function rather than a plain constant, so the classes are read when it is called and not while
 * the modules load. If a screen's imports led back here in a circle, a constant could touch a
 * class before it was initialised and throw. Shorthand properties make each key equal to the
 * imported name, so renaming an import also renames its key. A new view needs both an import above
 * and an entry here. Each call builds a fresh object around the same classes.
 */
export const modeViews = () => ({
  CustomMainCampPage,
  CustomRankTop3Item,
  CustomStageRankItem,
  PanelStageRank,
  CustomPvpOpponentItem,
  CustomPvpRankItem,
  CustomPvpSeasonRewardItem,
  PanelPvp,
  PanelPvpOpponentList,
  PanelPvpSeasonReward,
  PanelPvpSettlement,
  CustomShopItem,
  PanelShop,
  CustomSecretRealm,
  PanelSecretRealm,
  CustomMainStagePage,
  CustomStageDropItem,
  CustomStageItem,
  PanelEnergy,
  PanelStageDropDetail,
  PanelStartPlot,
  PanelUnlockNewPlayMethod,
  PanelPicker,
  PanelPickerBig,
  CustomPickerItem,
  CustomPickerItemBig,
  PanelPickerAddItem,
  CustomPickerAddItem,
  PanelLabelEdit,
  PanelSetting,
  CustomSetttingSlider,
  PanelResetRecord,
  PanelAnnounceMent,
  CustomAnnouncementItem,
  CustomAnnouncementItemLabel,
  PanelEmail,
  CustomeEmailItem,
  PanelEmailDetail,
  PanelVip,
  CustomVIPPrivilege,
  CustomVIPOnePrivilege,
});
