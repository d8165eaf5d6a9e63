/*
 * Gathers the view classes of the growth screens, from the main panel and equipment to pets,
 * wardrobe and wings, into one object. The keys come from shorthand properties, so each class is
 * filed under the name it is imported by. Nothing is created or opened here: the caller receives
 * the classes themselves. The imports follow the folders, while the object groups its entries by
 * screen, so the two lists run in different orders. Every class imported here also has an entry in
 * the object, and a new view needs both lines.
 */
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
import { CustomQualityBg } from './items/CustomQualityBg';
import { PanelGetItemDialog } from './items/PanelGetItemDialog';
import { PanelItemDetail } from './items/PanelItemDetail';
import { PanelItemMerge } from './items/PanelItemMerge';
import { PanelMergeSuccess } from './items/PanelMergeSuccess';
import { PanelMain } from './main/PanelMain';
import { CustomPetBaseAttributeItem } from './pets/cultivate/CustomPetBaseAttributeItem';
import { CustomPetItem } from './pets/cultivate/CustomPetItem';
import { PanelPetReset } from './pets/cultivate/PanelPetReset';
import { CustomPetEgg } from './pets/hatch/CustomPetEgg';
import { CustomPetQuality } from './pets/hatch/CustomPetQuality';
import { PanelPet } from './pets/PanelPet';
import { CustomPetNormalSkill } from './pets/skills/CustomPetNormalSkill';
import { CustomPetSkillItem } from './pets/skills/CustomPetSkillItem';
import { CustomPetSkillLock } from './pets/skills/CustomPetSkillLock';
import { PanelPetLearn } from './pets/skills/PanelPetLearn';
import { CustomOneDrop } from './pets/wheel/CustomOneDrop';
import { CustomPetTurntableRatio } from './pets/wheel/CustomPetTurntableRatio';
import { CustomMainRemainsPage } from './relics/CustomMainRemainsPage';
import { CustomRemainItems } from './relics/CustomRemainItems';
import { PanelCoreRemains } from './relics/PanelCoreRemains';
import { PanelRemainDetail } from './relics/PanelRemainDetail';
import { PanelRemainsBreakDown } from './relics/PanelRemainsBreakDown';
import { PanelRemainWearedDetail } from './relics/PanelRemainWearedDetail';
import { PanelRemainWearedInfo } from './relics/PanelRemainWearedInfo';
import { CustomMainPlayerPage } from './role/CustomMainPlayerPage';
import { PanelPlayerAttributeDetail } from './role/PanelPlayerAttributeDetail';
import { PanelRoleInfo } from './role/PanelRoleInfo';
import { PanelRoleLevelUp } from './role/PanelRoleLevelUp';
import { CustomMainRuneStonePage } from './runes/CustomMainRuneStonePage';
import { CustomRuneSkillEffect } from './runes/CustomRuneSkillEffect';
import { CustomRuneStone } from './runes/CustomRuneStone';
import { CustomRuneStoneSlot } from './runes/CustomRuneStoneSlot';
import { PanelRuneSkillInfoDialog } from './runes/PanelRuneSkillInfoDialog';
import { PanelRuneStoneInfoDialog } from './runes/PanelRuneStoneInfoDialog';
import { CustomFashionItem } from './wardrobe/CustomFashionItem';
import { CustomWardrobePart } from './wardrobe/CustomWardrobePart';
import { PanelWardrobe } from './wardrobe/PanelWardrobe';
import { CustomWingItem } from './wings/CustomWingItem';
import { PanelWing } from './wings/PanelWing';
import { PanelWingApprearance } from './wings/PanelWingApprearance';

/**
 * A function and not a plain object, so the imported classes are read when it is called and not
 * while this module loads. That matters if a view module leads back here through its own imports:
 * a class read too early in such a cycle would not be initialised yet and would throw. The call
 * therefore belongs after the modules have loaded. Each call builds a new object around the same
 * classes, so adding a key to one result does not show in another. Renaming an import renames its
 * key too: the entry PanelWing is found under "PanelWing" and under no other name, so whoever
 * looks a view up by name must change with it.
 */
export const growthViews = () => ({
  PanelMain,
  CustomMainPlayerPage,
  PanelRoleLevelUp,
  PanelRoleInfo,
  PanelPlayerAttributeDetail,
  CustomEquipmentDetail,
  PanelEquipmentDetail,
  PanelEquipmentInfo,
  PanelEquipmentInfoNormal,
  PanelItemDetail,
  PanelItemMerge,
  PanelMergeSuccess,

  CustomItem,
  CustomQualityBg,
  CustomEquipmentItem,
  CustomWearEquipment,
  PanelGetItemDialog,

  CustomMainRuneStonePage,
  CustomRuneStoneSlot,
  CustomRuneSkillEffect,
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

  PanelPet,
  PanelPetLearn,
  PanelPetReset,
  CustomOneDrop,
  CustomPetBaseAttributeItem,
  CustomPetEgg,
  CustomPetItem,
  CustomPetNormalSkill,
  CustomPetQuality,
  CustomPetSkillItem,
  CustomPetSkillLock,
  CustomPetTurntableRatio,

  PanelWing,
  PanelWingApprearance,
  CustomWingItem,

  PanelWardrobe,
  CustomFashionItem,
  CustomWardrobePart,
});
