import { ITEM_ID } from '@/config/Const';
import { makeGuard } from '@/systems/arena/guards';
import { type BatchData, baseValue } from '@/systems/data/BatchData';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';

/** Those who stand above a newcomer. */
const GUARD_COUNT = 200;
/** How many times as mighty a hero is for his marks, thunder and pet, of which a guard has none. */
const SKILLS_WORTH = 6;

const mightOf = ({ baseData }: BatchData) => baseValue(baseData, 'ATTACK') * baseValue(baseData, 'HP');

/** Each opens its kind of battle as its screen's button would, for a player who has reached the stage. */
export const OPENERS = {
  main(stage: number): void {
    mgrGameStage.selectStage(stage);
    mgrGameStage.startStage();
  },

  /** One of the realms that the stage can open, or the one that is open already. */
  realm(stage: number): void {
    if (mgrSecretRealm.tryTriggerSecretRealm(stage) === false) throw new Error(`Stage ${stage} opens no realm.`);
    mgrSecretRealm.startStage();
  },

  /** Against the guard who is the hero's closest match. */
  arena(): void {
    const own = SKILLS_WORTH * mightOf(mgrRole.getBatchData());
    const gapTo = (guard: RankUserItem) => Math.abs(Math.log(mightOf(mgrRole.getRankUserBatchData(guard)) / own));
    const guards = Array.from({ length: GUARD_COUNT }, (_, index) =>
      makeGuard(index + 1, mgrPVP.baseConfig.rankBaseScore),
    );
    mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
    mgrPVP.startStage(guards.sort((a, b) => gapTo(a) - gapTo(b))[0]);
  },
};

export type BattleMode = keyof typeof OPENERS;
