import { EIGHT, numbered } from '@/screens/numbered';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomWearEquipment } from '../equipment/CustomWearEquipment';

/** What the role page binds of its layout. */
export const playerPageMembers = () => ({
  CC_partBg: UiImage,
  CC_nodeSpine: UiComponent,
  CC_loderPet: UiLoader,
  ...numbered('CC_nodePart', EIGHT, CustomWearEquipment),
  CC_labelLevel: UiText,
  CC_labelExp: UiText,
  CC_labelFightPower: UiText,
  CC_labelLimit: UiText,
  CC_progressBarExp: GProgressBar,
  CC_listEquips: UiList,
  CC_listItems: UiList,
  CC_buttonFreeLevelUp: UiButton,
  CC_buttonLevelUp: UiButton,
  CC_buttonEquipment: UiButton,
  CC_buttonMaterial: UiButton,
  CC_buttonBreakDown: UiButton,
  CC_buttonDetail: UiButton,
  CC_buttonSetting: UiButton,
  CC_buttonGemstone: UiButton,
  CC_buttonLockGemstone: UiButton,
  CC_buttonPet: UiButton,
  CC_buttonLockPet: UiButton,
  CC_buttonManualUpload: UiButton,
  CC_buttonInvite: UiButton,
  CC_buttonSubscribe: UiButton,
  CC_buttonGame01: UiButton,
  CC_buttonWeixinGameCircle: UiButton,
  CC_buttonWeixinShortcut: UiButton,
  CC_buttonWeixinStartReward: UiButton,
  CC_buttonDouYinMoreGame: UiButton,
  CC_pageCtrl: Controller,
  CC_ctrlGemstoneState: Controller,
  CC_ctrlPetState: Controller,
  CC_videoLevelUp: Controller,
});
