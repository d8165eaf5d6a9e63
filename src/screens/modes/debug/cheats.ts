// What the debug menus do to the player's progress.
import { db } from '@/config/db';
import { PLAY_METHOD } from '@/config/kinds';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTip } from '@/ui/tips/mgrTip';

const UNLOCKING_STAGE = 20;

export function grant(itemIds: string[], amount: number): void {
  for (const itemId of itemIds) mgrItems.addItemAmount(itemId, amount);
}

/** Free level-ups, each of which raises every attribute on offer. */
export function addLevels(count: number): void {
  for (let added = 0; added < count && mgrRole.hasNextLevel(); added++) {
    mgrRole.tryLevelUp(mgrRole.getRoleLevelDb(mgrRole.getLevel())?.attributeNames ?? [], true);
  }
}

export function addAllRelics(): void {
  for (const relicId of Object.keys(db.get_relic_db())) mgrRelic.addRelic(relicId);
}

/** It goes on past `UNLOCKING_STAGE` for as long as a play method asks for a later one. */
export function unlockEverything(): void {
  const isAnyLocked = () => Object.values(PLAY_METHOD).some(method => !mgrPlayMethod.isPlayMethodUnlocked(method));
  mgrPlayMethod._debugPlayAllMethod();
  mgrGameStage._debugSetStageId(UNLOCKING_STAGE);
  while (isAnyLocked() && db.get_from_stage_db(mgrGameStage.curStage + 1, true)) {
    mgrGameStage._debugSetStageId(mgrGameStage.curStage + 1);
  }
}

export function clearFollowPetSkills(): void {
  mgrPet.getFollowPet()?.param.skillIds.splice(0);
}

export function setRealmTimeLeft(seconds: number): void {
  const realm = mgrSecretRealm.getSecretRealm();
  if (realm) realm.startTime = mgrGameTimer.getRealWorldTime() - mgrSecretRealm.baseConfig.duration + seconds;
}

/** Unlike the player's own reset, it closes no screen and tells no story. */
export function askToResetRecord(onReset?: () => void): void {
  mgrTip.alertPrompt2('提示', '是否确定重置存档?', '确定', '算了', () => {
    WillResetRecordManager.resetAllRecord();
    onReset?.();
  });
}
