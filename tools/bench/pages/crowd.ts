// Runs in the page, beside the game.
import { battleDebug } from '@/battle/stage/battleDebug';
import { GameController } from '@/battle/stage/GameController';
import { ATTRIBUTE, GAME_MODE } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { ViewManager } from '@/ui/ViewManager';
import { REALMS } from '../../../content/tables/rules/realms';
import { OPENERS } from '../../battle/openBattle';
import { growPlannedHero } from '../../battle/plannedHero';
import { passLoading } from '../../shot/passLoading';
import { step, until } from '../../shot/scene';

export { playFrames } from './race';

const STAGE = 30;
const ROLES = ['small', 'small', 'heavy', 'realmThrower'] as const;
/** So that nobody falls while the frames are timed. */
const TOUGHNESS = 50;

/** A secret realm in which hero and pet, skills firing, fight so many monsters that there are `fighters` in all. */
export async function gatherCrowd(fighters: number): Promise<void> {
  const battle = await enterRealm();
  const [{ cast }] = REALMS;
  for (let index = battle.registry.fighters.size; index < fighters; index++) {
    const role = ROLES[index % ROLES.length];
    const spot = { x: (140 + 3 * index) * Math.cos(index), y: (140 + 5 * index) * Math.sin(index) };
    const monster = battle.addMonster(role, cast[role], spot, 0, GAME_MODE.SECRET_REALM, STAGE);
    monster?.updateBaseAttribute(ATTRIBUTE.HP, monster.HP * TOUGHNESS);
  }
  // The hero's sudden growth has earned him dialogs, which would lie over the fight.
  director.on('after-update', () => ViewManager.closeAllPanelsFliter([Panels.PanelGame], true));
  await step(8);
}

async function enterRealm(): Promise<GameController> {
  await passLoading();
  mgrGameStage._debugSetCurStage(STAGE);
  growPlannedHero(STAGE);
  battleDebug.bInvincible = true;
  mgrGame.setOpenAutoSkill(true);
  mgrGame.setRestAutoSkillTime(600);
  mgrSecretRealm.tryTriggerSecretRealm(STAGE, REALMS[0].id);
  OPENERS.realm(STAGE);
  await until(() => GameController.ins?.MODE === GAME_MODE.SECRET_REALM);
  if (!GameController.ins) throw new Error('No battle has begun.');
  return GameController.ins;
}
