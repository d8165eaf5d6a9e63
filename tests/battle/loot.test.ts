/*
 * Follows loot from the kill to the bag. The tests enter a battle with a chosen stage and state,
 * then either let it run with watch or hand drops straight to the battle's loot. During the fight
 * drops gather in accumulateDropItems, and the managers of items and equipment receive them when
 * the battle ends. So what a test reads depends on whether it asks before or after that end.
 */
import { expect, test, vi } from 'vitest';
import { FIRST_GET_ALL_RUNE_IDS } from '@/battle/stage/constants';
import { db } from '@/config/db';
import { world } from '@/engine/world';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { present } from '../systems/startManagers';
import { enter } from './enter';

test('the first monsters of all drop the scripted gear, which reaches the bag only at the end', async () => {
  const { battle, watch } = await enter(1);
  const scripted = present(db.get_from_equipment_drop_order_db(1)).equipments;
  watch(() => battle.killMonsterCount >= scripted.length);
  // Only gear carries a param, so this leaves out coins and other plain goods that fell from the
  // same monsters.
  const gear = battle.accumulateDropItems.filter(({ param }) => param);
  expect(gear.map(({ itemId, param }) => [itemId, param?.level])).toEqual(scripted);
  expect(mgrEquipment.getAllEquipments()).toEqual([]);
  // Without a condition, watch runs on to the end of the battle, which is when the gear is handed
  // over.
  watch();
  expect(mgrEquipment.getAllEquipments()).toEqual(expect.arrayContaining(gear));
});

test.each([
  ['finds his three rune stones', []],
  ['wears each of them in its turn, though two were given to him before', FIRST_GET_ALL_RUNE_IDS.slice(0, 2)],
])('an armed hero %s, at the second, sixth and ninth kill', async (_, given) => {
  const { battle, hero, watch } = await enter(2, 'main', () => {
    for (const runeId of given) mgrItems.receive(runeId, 1);
  });
  // The index gives both the slot and the count of marks: after the second kill slot 1 is filled
  // and he has one mark, after the ninth slot 3 and three marks.
  for (const [index, kills] of [2, 6, 9].entries()) {
    watch(() => battle.bGettingRune);
    expect(battle.killMonsterCount).toBe(kills);
    // The stone is in its slot only when this phase is over, so the kills are checked at its start
    // and the slot at its end.
    watch(() => !battle.bGettingRune);
    expect(mgrTreasure.getTreasureDataBySlotId(index + 1)?.itemId).toBe(FIRST_GET_ALL_RUNE_IDS[index]);
    expect(hero.markSystem?.getMarkTypeNum()).toBe(index + 1);
  }
});

test('experience halves with each stage that the player has passed since', async () => {
  const { battle } = await enter(3, 'main', () => mgrGameStage._debugSetCurStage(5));
  battle.addAccumulateExp(50);
  // The player stands two stages past this one, so 50 is halved twice to 12.5 and counted as 13.
  expect(battle.loot.accumulateExp).toBe(13);
});

test('plain goods pile up in the drop list, and each piece of gear stays its own', async () => {
  const { battle } = await enter(3);
  const [coins, sword] = ['2', 'equip_WEAPON_1_1'];
  battle.loot.addAccumulateDropItems([
    { itemId: coins, amount: 5 },
    { itemId: sword, amount: 2 },
    { itemId: coins, amount: 7 },
  ]);
  const entries = battle.accumulateDropItems;
  // The coins merge to 5 + 7 = 12 in one entry, while a single entry of two swords is split in
  // two, each with a uuid of its own.
  expect(entries.map(({ itemId, amount }) => `${itemId} x${amount}`)).toEqual(['2 x12', `${sword} x1`, `${sword} x1`]);
  expect(entries[1].param?.uuid).not.toBe(entries[2].param?.uuid);
});

test('bad luck ends after as many misses as the stage allows', async () => {
  const { battle, hero } = await enter(3);
  const { mustDropCount } = present(db.get_from_stage_db(present(battle.mainStageConfig).mapId));
  // Such a kill has no chance of its own.
  const kill = () => battle.tryDropItems(hero, 'ELITE');
  for (let miss = 0; miss < mustDropCount; miss++) kill();
  expect(battle.accumulateDropItems).toHaveLength(0);
  kill();
  kill();
  // Of these two kills exactly one pays. The first has reached the limit of misses, and the count
  // starts again after it.
  expect(battle.accumulateDropItems).toHaveLength(1);
});

test('a drop lands on free ground with its glow, and leaves nothing behind in the hero', async () => {
  const { game, battle, hero } = await enter(3);
  const effects = () => [...battle.registry.actorsMap.values()].filter(actor => actor.id === 'effect');
  battle.loot.addDropItem(hero, { itemId: 'equip_WEAPON_1_5', amount: 1 });
  game.step(0.5);
  const [drop] = battle.getDropItems();
  // The glow is the one effect expected here, so a second effect in this battle could be taken for
  // it.
  const [glow] = effects();
  expect(battle.findPolygon(drop.position)?.bObstacle).toBe(false);
  expect([glow.x, glow.y]).toEqual([drop.x, drop.y]);
  // Two seconds after the drop both actors must be gone. A glow that outlived its drop would stay
  // in the battle.
  game.step(1.5);
  expect([drop.bCallerValid, glow.bCallerValid]).toEqual([false, false]);
});

test('nobody hides what he has dropped, even if it lies behind him', async () => {
  const { game, battle } = await enter(3);
  const [monster] = battle.getMonsters();
  // A larger y lies farther back, so by depth alone the monster would be drawn over the drop.
  battle.loot.addDropItem(monster, { itemId: 'equip_WEAPON_1_5', amount: 1 }, { x: monster.x, y: monster.y + 50 });
  game.step(0.5);
  expect(battle.getDropItems()[0].zIndex).toBeGreaterThan(monster.zIndex);
});

test('loot that is still on its way when the battle ends reaches the hero', async () => {
  const { game, battle, hero, watch } = await enter(3);
  battle.loot.addDropItem(hero, { itemId: 'equip_WEAPON_1_5', amount: 1 }, undefined, 0, 5);
  hero.hp = 0;
  watch();
  // The battle is over, but the drop is still out. The steps after the end have to go on moving it
  // until it is collected.
  expect(battle.getDropItems()).toHaveLength(1);
  game.step(5);
  expect(battle.getDropItems()).toEqual([]);
});

test('what drops in the frame of the end, but after it, adds nothing to the result', async () => {
  const { game, battle, hero, watch, watchResult } = await enter(3);
  const drop = () =>
    battle.loot.addAccumulateDropItems(['2', 'equip_WEAPON_1_1'].map(itemId => ({ itemId, amount: 1 })));
  drop();
  hero.hp = 0;
  watch();
  // This runs after the end but before the result is shown. If it counted, the coins would merge
  // to 2 and a second sword would follow, giving 2, 1, 1.
  drop();
  await watchResult();
  const { accumulateDropItems } = game.panel('PanelGameSettlement').context;
  expect(accumulateDropItems.map(({ amount }) => amount)).toEqual([1, 1]);
});

test('the main screen has its pictures already when it follows a result', async () => {
  const { game, hero, watchResult } = await enter(3);
  hero.hp = 0;
  await watchResult();
  // The spy is set only now, with the result on screen, so it sees just those pictures that are
  // read too late.
  const readPicture = vi.spyOn(world.files, 'readPicture');
  game.panel('PanelGameSettlement').onClickButtonOk();
  await game.until(() => game.panels.includes('PanelMain'));
  // Reading may go on after the panel has opened, so the game has to come to rest before the calls
  // are counted.
  await game.rest();
  expect(readPicture.mock.calls.filter(([file]) => file.startsWith('fgui-main'))).toEqual([]);
});
