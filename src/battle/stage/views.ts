/*
 * Gathers the view classes of the battle stage into one object, keyed by their own names. The
 * shorthand keys tie each entry to its import, so renaming a class here also renames its key for
 * whoever looks it up by string.
 */
import { CustomValue1 } from './numbers/CustomValue1';
import { PanelGameAutoSkill } from './screen/aids/PanelGameAutoSkill';
import { PanelGameSpeed } from './screen/aids/PanelGameSpeed';
import { CustomTrain } from './screen/CustomTrain';
import { CustomBloodBar } from './screen/hud/CustomBloodBar';
import { CustomBuff } from './screen/hud/CustomBuff';
import { CustomExp } from './screen/hud/CustomExp';
import { CustomPowerBar } from './screen/hud/CustomPowerBar';
import { CustomSkillName } from './screen/hud/CustomSkillName';
import { PanelGameBag } from './screen/loot/PanelGameBag';
import { PanelGameSettlement } from './screen/loot/PanelGameSettlement';
import { CustomMark } from './screen/marks/CustomMark';
import { CustomYinJiAttack, CustomYinJiDefence, CustomYinJiHp } from './screen/marks/markIcons';
import { PanelGame } from './screen/PanelGame';

/**
 * As a function, it touches the imports only when called, so modules that import each other can
 * finish loading first.
 */
export const stageViews = () => ({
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
