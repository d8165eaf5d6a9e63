import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomTrain } from './CustomTrain';
import { CustomMark } from './marks/CustomMark';

/** What the battle screen binds of its layout. */
export const battleScreenMembers = () => ({
  CC_controllerGameMode: Controller,
  CC_nodePanelRoot: UiComponent,
  CC_nodeBloodBarRoot: UiComponent,
  CC_nodeHurtValueRoot: UiComponent,
  CC_nodeSkillNameRoot: UiComponent,

  cc_safeArea: UiGroup,
  CC_gearAnim: Transition,
  CC_labelStageName: UiText,
  CC_nodeRevenge: UiGroup,
  CC_labelRevengeCount: UiText,
  CC_labelSelectPathTip: UiText,
  CC_labelWave: UiText,
  CC_nodeCountdown: UiImage,
  CC_labelCountdown: UiText,
  CC_bossComing: UiImage,
  CC_labelPvpCountdown: UiText,
  CC_effAttackWord: Transition,
  CC_effDefenceWord: Transition,

  cc_bgBottom: UiImage,
  CC_mark1: CustomMark,
  CC_mark2: CustomMark,
  CC_mark3: CustomMark,
  CC_mark4: CustomMark,
  CC_mark5: CustomMark,
  cc_loadEffLink1: UiLoader,
  cc_loadEffLink2: UiLoader,
  cc_loadEffLink3: UiLoader,
  cc_loadEffLink4: UiLoader,
  cc_rune1: UiGroup,
  cc_rune2: UiGroup,
  cc_rune3: UiGroup,

  CC_buttonGameSpeed: UiButton,
  CC_nodeDefaultSpeed: UiGroup,
  CC_nodeUpperSpeedOneFive: UiGroup,
  CC_nodeUpperSpeedTwo: UiGroup,
  CC_nodeGameSpeedCountdown: UiGroup,
  CC_labelGameSpeedCountdown: UiText,
  CC_buttonAdAuto: UiButton,
  CC_controllerAuto: Controller,
  CC_nodeAutoSkillCountdown: UiGroup,
  CC_labelRestAutoTime: UiText,
  CC_buttonBag: UiButton,
  cc_training: CustomTrain,
});
