/*
 * Stages short moments of a fight on the training map: skills of the hero, final skills of pets,
 * shots, a summoning and a revival. One shared routine loads the map, sets up the dummies, gives
 * the hero a target and starts the action so that the picture falls a chosen time after it. Each
 * scene supplies that time and what the hero begins.
 */
import type { Role } from '@/battle/fight/roles/Role';
import { RoleTrain } from '@/battle/fight/roles/RoleTrain';
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { Timer } from '@/foundation/Timer';
import { mgrPet } from '@/systems/mgrPet';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step, until } from '../scene';

/**
 * Each row is a monster id with its x and y. The id is passed twice when the monster is added.
 */
const CAST = [
  ['small', 90, 0],
  ['elite', -170, 120],
  ['boss', 190, 220],
  ['thrower', -200, -140],
] as const;

/** The hero among a few dummies, a moment after he has begun something. */
const performing = (seconds: number, begin: (hero: Role) => void) => async () => {
  BattleLoader.load({ mapUrl: 'cfg/stages/MapTest', stageId: 3 }, stageMapJson => {
    ViewManager.openPanel(Panels.PanelGame, { stageMapJson, stageId: 3, gameMode: GAME_MODE.TRAINING });
  });
  // The chain yields undefined while the controller, the role or its avatar is still missing, so
  // the wait covers all three as well as the loading of the avatar's resources.
  await until(() => GameController.ins?.role?.roleAvatar?.isResourceLoaded());
  const battle = GameController.ins;
  if (!battle?.role) return;

  for (const [id, x, y] of CAST) battle.addMonster(id, id, { x, y }, 0, GAME_MODE.TRAINING, 3);
  await step(1.5);
  battle.role.curAttackEnemy = battle.getLiveEnemy();
  const hero = battle.role;
  // The picture is taken a second after the scene has ended.
  Timer.callLater(Math.max(1 - seconds, 0.02), () => begin(hero));
  // The timer is set before this wait and runs on through it. With 0.5 seconds there is no wait
  // and the action begins 0.5 seconds into the last second. With 1.5 the wait is 0.5 and the
  // action begins almost at once, 1.48 seconds before the picture.
  await step(Math.max(seconds - 1, 0));
};

const skills = (seconds: number, ...entryIds: string[]) =>
  performing(seconds, hero => {
    for (const entryId of entryIds) hero.triggerSkill(entryId);
  });

/** That pet, a moment after its gauge has filled. */
const petSkill = (seconds: number, petId: string) => () => {
  // The pet is chosen before the battle loads, so that the hero enters with it.
  mgrPet.setFollowPet(petId);
  return performing(seconds, hero => hero.pet?.addFinalSkillPower(100))();
};

export default {
  'fight-cut': skills(0.5, 'SKILL_ATTACK_1'),
  'fight-swallows': skills(0.42, 'SKILL_ATTACK_2'),
  'fight-whirlwind': skills(1.1, 'SKILL_ATTACK_3'),
  'fight-guard': skills(1.5, 'SKILL_DEFENCE_2', 'SKILL_RECOVER_3'),
  'fight-bell': skills(1, 'SKILL_DEFENCE_3'),
  'fight-rage': skills(0.7, 'SKILL_SOUL_ATTACH'),
  'fight-flash': petSkill(1.15, 'pet_1'),
  'fight-fire': petSkill(0.9, 'pet_2'),
  'fight-blizzard': petSkill(1.2, 'pet_4'),
  'fight-swords': petSkill(0.7, 'pet_5'),
  'fight-shots': performing(0.8, hero => {
    if (hero instanceof RoleTrain) hero.bCanEnemyAttack = true;
  }),
  'fight-summoning': performing(1.5, () => {
    GameController.ins?.addMonster('small', 'small', { x: 160, y: -160 }, 0, GAME_MODE.SECRET_REALM, 3);
  }),
  'fight-revival': performing(3.5, hero => {
    hero.triggerSkill('SKILL_RECOVER_3');
    // The recovery skill has to be triggered before the health drops to zero, since the revival
    // depends on it.
    hero.hp = 0;
  }),
} satisfies Record<string, Scene>;
