// The classes that entries, prefabs and the battle create by name.
import { ATTRIBUTE_BUFFS } from './buffs/attributeBuffs';
import type { BuffClass } from './buffs/BuffSystem';
import { DebuffBurn } from './buffs/DebuffBurn';
import { BulletFire } from './bullets/BulletFire';
import { SkillAttack1 } from './skills/attack/SkillAttack1';
import { SkillAttack2 } from './skills/attack/SkillAttack2';
import { SkillAttack3 } from './skills/attack/SkillAttack3';
import { SkillDefence1 } from './skills/defence/SkillDefence1';
import { SkillDefence2 } from './skills/defence/SkillDefence2';
import { SkillDefence3 } from './skills/defence/SkillDefence3';
import {
  SkillPetGuWu,
  SkillPetHuiXiang,
  SkillPetQiangGong,
  SkillPetShouHu,
  SkillPetXianJi,
  SkillPetXueZhe,
  SkillPetZaiSheng,
} from './skills/pet/petPassives';
import { SkillPetBaoFengXue } from './skills/pet/SkillPetBaoFengXue';
import { SkillPetBaoLieHuoYan } from './skills/pet/SkillPetBaoLieHuoYan';
import { SkillPetHuanYingJianWu } from './skills/pet/SkillPetHuanYingJianWu';
import { SkillPetKeYin } from './skills/pet/SkillPetKeYin';
import { SkillPetShanLeiZiGuang } from './skills/pet/SkillPetShanLeiZiGuang';
import { SkillMarkPowerSpeed, SkillMarkRecoverSpeed } from './skills/placeholders';
import { SkillRecover1 } from './skills/recover/SkillRecover1';
import { SkillRecover2 } from './skills/recover/SkillRecover2';
import { SkillRecover3 } from './skills/recover/SkillRecover3';
import { SkillSoulAttach } from './skills/SkillSoulAttach';
import type { SkillClass } from './skills/SkillSystem';
import { SkillThunderbolt } from './skills/thunder/SkillThunderbolt';
import { SkillThunderElectricChain } from './skills/thunder/SkillThunderElectricChain';
import {
  SkillThunderBoom,
  SkillThunderExtraRatio,
  SkillThunderMarkStacking,
  SkillThunderNumb,
} from './skills/thunder/thunderPassives';

/**
 * The keys are the class identifiers themselves, so renaming a class also changes the name it is
 * found under. Being a function, it reads the imported classes only when called, by which time
 * modules that import each other have finished loading. Each call builds a new record, so changing
 * one does not affect the next.
 */
export const skillClasses = (): Record<string, SkillClass> => ({
  SkillAttack1,
  SkillAttack2,
  SkillAttack3,
  SkillDefence1,
  SkillDefence2,
  SkillDefence3,
  SkillRecover1,
  SkillRecover2,
  SkillRecover3,
  SkillSoulAttach,
  SkillThunderbolt,
  SkillThunderBoom,
  SkillThunderExtraRatio,
  SkillThunderMarkStacking,
  SkillThunderNumb,
  SkillMarkRecoverSpeed,
  SkillMarkPowerSpeed,
  SkillThunderElectricChain,
  SkillPetShanLeiZiGuang,
  SkillPetHuanYingJianWu,
  SkillPetBaoFengXue,
  SkillPetBaoLieHuoYan,
  SkillPetZaiSheng,
  SkillPetShouHu,
  SkillPetXianJi,
  SkillPetGuWu,
  SkillPetHuiXiang,
  SkillPetKeYin,
  SkillPetXueZhe,
  SkillPetQiangGong,
});

/**
 * `BuffSystem` finds a buff's class by the script name in its row, so a key here has to equal that
 * script exactly. A buff added to `ATTRIBUTE_BUFFS` is included by the spread, while one with a
 * class file of its own must be named here, as `DebuffBurn` is.
 */
export const buffClasses = (): Record<string, BuffClass> => ({ ...ATTRIBUTE_BUFFS, DebuffBurn });

/**
 * `BulletBase` is abstract and cannot be created, so only the concrete shot is listed.
 */
export const fightActorClasses = () => ({ BulletFire });
