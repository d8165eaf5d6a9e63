import { CustomEquipmentDetail } from './equipment/CustomEquipmentDetail';
import { CustomEquipmentItem } from './equipment/CustomEquipmentItem';
import { CustomWearEquipment } from './equipment/CustomWearEquipment';
import { PanelEquipmentDetail } from './equipment/PanelEquipmentDetail';
import { PanelEquipmentInfo } from './equipment/PanelEquipmentInfo';
import { PanelEquipmentInfoNormal } from './equipment/PanelEquipmentInfoNormal';
import { CustomBoxDropItem } from './gemstones/CustomBoxDropItem';
import { CustomGemstone } from './gemstones/CustomGemstone';
import { CustomGemstoneBase } from './gemstones/CustomGemstoneBase';
import { CustomGemstoneSlot } from './gemstones/CustomGemstoneSlot';
import { PanelBoxDropDetail } from './gemstones/PanelBoxDropDetail';
import { PanelGemstone } from './gemstones/PanelGemstone';
import { CustomItem } from './items/CustomItem';
import { PanelGetItemDialog } from './items/PanelGetItemDialog';
import { PanelItemDetail } from './items/PanelItemDetail';
import { PanelItemMerge } from './items/PanelItemMerge';
import { PanelMergeSuccess } from './items/PanelMergeSuccess';
import { PanelMain } from './main/PanelMain';
import { CustomMainRemainsPage } from './relics/CustomMainRemainsPage';
import { CustomRemainItems } from './relics/CustomRemainItems';
import { PanelCoreRemains } from './relics/PanelCoreRemains';
import { PanelRemainDetail } from './relics/PanelRemainDetail';
import { PanelRemainsBreakDown } from './relics/PanelRemainsBreakDown';
import { PanelRemainWearedDetail } from './relics/PanelRemainWearedDetail';
import { PanelRemainWearedInfo } from './relics/PanelRemainWearedInfo';
import { CustomMainPlayerPage } from './role/CustomMainPlayerPage';
import { PanelPlayerAttributeDetail } from './role/PanelPlayerAttributeDetail';
import { PanelRoleLevelUp } from './role/PanelRoleLevelUp';
import { CustomMainRuneStonePage } from './runes/CustomMainRuneStonePage';
import { CustomRuneStone } from './runes/CustomRuneStone';
import { CustomRuneStoneSlot } from './runes/CustomRuneStoneSlot';
import { PanelRuneSkillInfoDialog } from './runes/PanelRuneSkillInfoDialog';
import { PanelRuneStoneInfoDialog } from './runes/PanelRuneStoneInfoDialog';

export const growthViews = () => ({
  PanelMain,
  CustomMainPlayerPage,
  PanelRoleLevelUp,
  PanelPlayerAttributeDetail,
  CustomEquipmentDetail,
  PanelEquipmentDetail,
  PanelEquipmentInfo,
  PanelEquipmentInfoNormal,
  PanelItemDetail,
  PanelItemMerge,
  PanelMergeSuccess,

  CustomItem,
  CustomEquipmentItem,
  CustomWearEquipment,
  PanelGetItemDialog,

  CustomMainRuneStonePage,
  CustomRuneStoneSlot,
  CustomRuneStone,
  PanelRuneStoneInfoDialog,
  PanelRuneSkillInfoDialog,

  CustomMainRemainsPage,
  CustomRemainItems,
  PanelCoreRemains,
  PanelRemainDetail,
  PanelRemainsBreakDown,
  PanelRemainWearedDetail,
  PanelRemainWearedInfo,

  PanelGemstone,
  CustomGemstoneSlot,
  CustomGemstone,
  CustomGemstoneBase,
  PanelBoxDropDetail,
  CustomBoxDropItem,
});
