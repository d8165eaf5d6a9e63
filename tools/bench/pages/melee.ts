// Runs in the page, beside the game.
import { db } from '@/config/db';
import { pointAround } from '@/sidegame/arena/bounds';
import { SLOT_COUNT } from '@/sidegame/arena/FollowerSlots';
import { StageConfig } from '@/sidegame/StageConfig';
import { openMelee } from '../../battle/openMelee';
import { passLoading } from '../../shot/passLoading';
import { step, until } from '../../shot/scene';

/** So that nobody falls while the frames are timed. */
const TOUGHNESS = 1000;

/** All ten heroes on their highest level and with full trains, in one brawl in the middle of the screen. */
export async function startBrawl(): Promise<void> {
  await passLoading();
  db.foreach_from_secondary_game_follow_soldier_db((_id, row) => {
    row.hp *= TOUGHNESS;
  });
  const arena = await openMelee(until);
  await until(() => arena.enemyNodeArr.length === 9);

  StageConfig.isGameRunning = false;
  const heroes = [arena.getPlayerHero(), ...arena.enemyNodeArr];
  for (const [index, hero] of heroes.entries()) {
    hero.changeHp(hero.getHp() * TOUGHNESS);
    hero.node.setPosition(pointAround({ x: 0, y: 0 }, 15 * index, 110 * index));
  }
  await until(() => {
    const short = heroes.filter(hero => hero.getFollowSoldierArr().length < SLOT_COUNT);
    for (const hero of short) arena.giveSoldier(hero);
    return short.length === 0;
  });
  StageConfig.isGameRunning = true;
  await step(2);
}

export { playFrames } from './race';
