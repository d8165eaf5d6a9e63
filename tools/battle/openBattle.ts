import { ITEM_ID } from '@/config/Const';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';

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
    const ownPower = mgrRole.calcFightPower(mgrRole.getBatchData());
    const guards = mgrPVP.getRankList().map(guard => ({
      guard,
      gap: Math.abs(mgrRole.calcFightPower(mgrRole.getRankUserBatchData(guard)) - ownPower),
    }));
    mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
    mgrPVP.startStage(guards.sort((a, b) => a.gap - b.gap)[0].guard);
  },
};

export type BattleMode = keyof typeof OPENERS;
