import { CustomEquipmentDetail } from './equipment/CustomEquipmentDetail';
import { CustomEquipmentItem } from './equipment/CustomEquipmentItem';
import { CustomWearEquipment } from './equipment/CustomWearEquipment';
import { PanelEquipmentDetail } from './equipment/PanelEquipmentDetail';
import { PanelEquipmentInfo } from './equipment/PanelEquipmentInfo';
import { PanelEquipmentInfoNormal } from './equipment/PanelEquipmentInfoNormal';
import { CustomItem } from './items/CustomItem';
import { PanelGetItemDialog } from './items/PanelGetItemDialog';
import { PanelItemDetail } from './items/PanelItemDetail';
import { PanelItemMerge } from './items/PanelItemMerge';
import { PanelMergeSuccess } from './items/PanelMergeSuccess';
import { PanelMain } from './main/PanelMain';
import { CustomMainPlayerPage } from './role/CustomMainPlayerPage';
import { PanelPlayerAttributeDetail } from './role/PanelPlayerAttributeDetail';
import { PanelRoleLevelUp } from './role/PanelRoleLevelUp';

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
});
