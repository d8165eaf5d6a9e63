import { expect, test } from 'vitest';
import { MAIN_PAGE } from '@/config/kinds';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { ViewManager } from '@/ui/ViewManager';
import { enterBattle } from '../../tools/battle/playBattle';
import { startGame } from '../../tools/headless/startGame';
import { openPage, seeUnlocks } from '../screens/mainPages';

const unit = (itemId: string, param: object) => ({ itemId, amount: 1, param: { uuid: 1, ...param } });

/** Starts on a record at stage 30, looks at the hero and fights the selected stage for two seconds. */
async function playOn(record: Record<string, object>): Promise<void> {
  const game = await startGame({ stage: 30, record });
  seeUnlocks();
  await openPage(game, MAIN_PAGE.ROLE);
  const garbled = game.texts().filter(text => /NaN|Infinity|undefined/.test(text));
  ViewManager.closeAllPanels(true);
  const battle = await enterBattle(game, () => mgrGameStage.startStage());
  game.step(2);
  expect([battle._curTime_ > 0, battle.bEnded, garbled, game.errors]).toEqual([true, false, [], []]);
}

test.each<[string, Record<string, object>, number]>([
  ['negative counts', { mgrGame: { gameSpeedAdCount: -1, autoSkillAdCount: -1, restGameSpeedTime: -5 } }, 30],
  ['an unknown selected stage', { mgrGameStage: { curSelectStageId: 9999 } }, 30],
  ['a stage beyond the road', { mgrGameStage: { curStageId: 9999, curSelectStageId: 7 } }, 510],
  ['points that no level gives', { mgrRole: { roleData: { attributes: { HP: -1e9, ATTACK: 1e308 } } } }, 30],
  [
    'worn things that do not exist',
    {
      mgrEquipment: { wearedEquipments: { WEAPON: unit('2', { level: 1 }) }, equipmentSlotLevels: { TOP: 999 } },
      mgrRelic: { wearedRelics: { 1: unit('junk', { level: 1, attrNum: 1, charactId: null }) } },
      mgrTreasure: { wearedTreasures: { 1: unit('junk', { level: 1 }) } },
      mgrGemstone: { wearedGemstones: { 1: unit('junk', {}) } },
      mgrClothing: { wearedFashions: { WEAPON: 'junk' } },
      mgrWing: { bUnlocked: true, level: 999, curWingId: 'junk' },
    },
    30,
  ],
])('a record with %s is played', async (_, record, selected) => {
  await playOn(record);
  expect(mgrGameStage.getSelectStage()).toBe(selected);
});

test('a unit keeps all but what the tables lack', async () => {
  const pet = unit('pet_1', { level: 9999, starlv: 99, skillIds: ['junk'] });
  const relic = unit('relic_WEAPON_2', { level: 9999, attrNum: 1, charactId: 'junk' });
  await playOn({
    mgrItems: { itemDatas: { pet_1: [pet] } },
    mgrPet: { followPetId: 'pet_1' },
    mgrRelic: { wearedRelics: { 1: relic } },
  });
  const { petData, wearedRelics } = mgrRole.getGrowth();
  const highest = { level: mgrPet.getPetMaxLevel('pet_1'), starlv: mgrPet.getPetMaxStar('pet_1') };
  expect(petData?.param).toMatchObject({ ...highest, skillIds: [] });
  expect(wearedRelics[1]?.param).toMatchObject({ level: 100, charactId: null });
});

test.each([{ templateId: 7 }, { stageId: 9999 }, { factor: -1 }])('a realm with %j is not open', async damage => {
  await startGame({ stage: 30 });
  mgrSecretRealm.tryTriggerSecretRealm(30);
  const curSecretRealmInfo = { ...mgrSecretRealm.getSecretRealm(), ...damage };
  expect(curSecretRealmInfo).toHaveProperty('startTime');
  await startGame({ stage: 30, record: { mgrSecretRealm: { curSecretRealmInfo } } });
  expect(mgrSecretRealm.getSecretRealm()).toBeNull();
});

test.each([
  [-86_400_000, -1],
  [1e308, 0],
])('a stored offset of %d moves the clock by %i days', async (offsetTime, days) => {
  const { world } = await startGame({ record: { mgrGameTimer: { offsetTime } } });
  expect((mgrGameTimer.getRealWorldTime() - world.clock.now() / 1000) / 86_400).toBeCloseTo(days);
});
