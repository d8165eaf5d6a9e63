/*
 * Gathers the battle screen's view classes, from the panels down to the mark icons, into one
 * record whose keys are the class names.
 */
import { CustomValue1 } from '@/battle/stage/numbers/CustomValue1';
import { PanelGameAutoSkill } from './aids/PanelGameAutoSkill';
import { PanelGameSpeed } from './aids/PanelGameSpeed';
import { CustomTrain } from './CustomTrain';
import { CustomBloodBar } from './hud/CustomBloodBar';
import { CustomBuff } from './hud/CustomBuff';
import { CustomExp } from './hud/CustomExp';
import { CustomPowerBar } from './hud/CustomPowerBar';
import { CustomSkillName } from './hud/CustomSkillName';
import { PanelGameBag } from './loot/PanelGameBag';
import { PanelGameSettlement } from './loot/PanelGameSettlement';
import { CustomMark } from './marks/CustomMark';
import { CustomYinJiAttack, CustomYinJiDefence, CustomYinJiHp } from './marks/markIcons';
import { PanelGame } from './PanelGame';

/**
 * As a function, this reads the imported classes only when called, so an import cycle doesn't meet
 * a class before it is defined. The shorthand keys follow the class names: renaming a class
 * renames its key.
 */
export const battleViews = () => ({
  CustomBloodBar,
  CustomBuff,
  CustomExp,
  CustomMark,
  CustomPowerBar,
  CustomSkillName,
  CustomTrain,
  CustomValue1,
  CustomYinJiAttack,
  CustomYinJiDefence,
  CustomYinJiHp,
  PanelGame,
  PanelGameAutoSkill,
  PanelGameBag,
  PanelGameSettlement,
  PanelGameSpeed,
});
