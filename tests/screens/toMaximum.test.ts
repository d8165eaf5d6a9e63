// Every way of growing, tapped to its end on the real screens, and then once more.
import { expect, test } from 'vitest';
import { db } from '@/config/db';
import { THREE } from '@/screens/numbered';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { qualityOf } from '@/systems/rules/quality';
import { ITEM } from '../../content/tables/rules/items';
import { reach } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { adoptPet, wearAllRuneStones, wearNewEquipment, wearNewRelic } from '../systems/growHero';
import { openPage, seeUnlocks } from './mainPages';
import { SHADE, takeItems } from './taps';

/**
 * These are handed out at the start and counted again by purse, so a material missing here could
 * be spent unnoticed.
 */
const MATERIALS = [
  ITEM.EXP,
  ITEM.COIN,
  ITEM.BREAK_MATERIAL,
  ITEM.EQUIPMENT_PROTECTED_ITEM,
  ITEM.RELIC_STONE,
  ITEM.RUNE_STONE,
  ITEM.PET_BISCUIT,
  ITEM.PET_SHARD,
  ITEM.FEATHER,
  ITEM.SERAPH_FEATHER,
];
/**
 * The starting amount of each material, meant to let a ladder end at its top and not for want of
 * something to pay with.
 */
const PLENTY = 1e12;
/** More than any of these ways takes, with all its failed attempts. */
const MOST_TAPS = 400;

/**
 * Amounts come in the order of MATERIALS, so two calls can be compared as plain arrays.
 */
const purse = () => MATERIALS.map(itemId => mgrItems.getItemAmount(itemId));

async function startRich(record?: GameOptions['record']): Promise<Game> {
  const game = await startGame({ stage: 510, record, items: Object.fromEntries(MATERIALS.map(id => [id, PLENTY])) });
  seeUnlocks();
  return game;
}

/**
 * Each tap is awaited before the next, since a later button may exist only after an earlier one
 * has been tapped.
 */
async function tapAll(game: Game, ...targets: string[]): Promise<void> {
  for (const target of targets) await game.tap(target);
}

/**
 * Both findings go into one comparison, so a failure prints the broken texts and the logged errors
 * together.
 */
function expectSound(game: Game): void {
  expect([game.texts().filter(text => /NaN|undefined|Infinity/.test(text)), game.errors]).toEqual([[], []]);
}

/**
 * One row of the table test: open brings up the screen, the buttons are tapped until height equals
 * top.
 */
interface Ladder {
  name: string;
  record?: GameOptions['record'];
  open(game: Game): Promise<unknown>;
  /** The first of these that shows is the next step. */
  buttons: string[];
  /**
   * Tapped after each step's button, for a step that takes effect only once something has been
   * chosen.
   */
  choice?: string;
  /**
   * Read anew after each tap and compared with top by !==, so it must give a primitive; an object
   * would never be equal.
   */
  height(): unknown;
  top: unknown;
}

const LADDERS: Ladder[] = [
  {
    name: 'the hero',
    record: { mgrRole: { level: 2995 } },
    // The record puts the hero at 2995, which leaves five levels to climb to 3000.
    open: game => openPage(game, 'ROLE'),
    buttons: ['CC_buttonLevelUp'],
    choice: 'CC_buttonAttri1',
    height: () => mgrRole.getLevel(),
    top: 3000,
  },
  {
    name: 'a part of his equipment',
    open(game) {
      wearNewEquipment('equip_WEAPON_10_6');
      return openPage(game, 'ROLE').then(() => game.tap('CC_nodePart1'));
    },
    buttons: ['PanelEquipmentInfo/CC_buttonUpgrade'],
    height: () => mgrEquipment.getEquipmentSlotLevel('WEAPON'),
    top: 100,
  },
  ...THREE.map(
    (slotId): Ladder => ({
      name: `rune stone ${slotId}`,
      open(game) {
        wearAllRuneStones();
        return openPage(game, 'RUNE_STONE').then(() => game.tap(`CC_nodeRuneStoneSlot${slotId}/CC_loaderRuneStone`));
      },
      buttons: ['PanelRuneStoneInfoDialog/CC_buttonLevelUp'],
      // With no stone in the slot this is undefined, which never equals the top, so the test fails
      // instead of passing on nothing.
      height: () => mgrTreasure.getTreasureDataBySlotId(slotId)?.param.level,
      top: 100,
    }),
  ),
  {
    name: 'a relic',
    open(game) {
      wearNewRelic(1, 'relic_WEAPON_6');
      return openPage(game, 'RELIC').then(() => game.tap('CC_remainSlot1'));
    },
    buttons: ['PanelRemainWearedDetail/CC_buttonUpgrade'],
    height: () => mgrRelic.getRelicDataBySlot(1)?.param.level,
    top: 100,
  },
  {
    name: 'a pet',
    // The dialog about the new pet has to be closed first, or it would still be there when the pet
    // panel opens.
    async open(game) {
      adoptPet('pet_12');
      await takeItems(game);
      await game.open('PanelPet');
      await game.tap('CC_buttonMenuCultivate');
    },
    buttons: ['CC_buttonUpgrade', 'CC_buttonUpStar'],
    // Level and stars are raised by different buttons, so both are joined into one string that
    // matches only when both are at their end.
    height: () => `level ${mgrPet.getFollowPet()?.param.level}, ${mgrPet.getFollowPet()?.param.starlv} stars`,
    top: 'level 100, 8 stars',
  },
  {
    name: 'the wings',
    open: game => game.open('PanelWing'),
    buttons: ['CC_buttonUnlock', 'CC_buttonUpgrade', 'CC_buttonUpgradeBig'],
    height: () => mgrWing.getLevel(),
    top: 90,
  },
];

// The loop climbs by real taps; afterwards the same spot is tapped once more, and a restart shows
// whether the height was stored.
test.each(LADDERS)('$name can be raised to the top, and no further', async ({ record, open, ...ladder }) => {
  const game = await startRich(record);
  await open(game);
  let lastSpot = SHADE;
  // The bound on taps ends a ladder that no longer rises, and the check after the loop then
  // reports the height it got to.
  for (let taps = 0; taps < MOST_TAPS && ladder.height() !== ladder.top; taps++) {
    // The order of the buttons decides when several show. When none does, the first name is still
    // looked up.
    lastSpot = reach(ladder.buttons.find(button => game.isShown(button)) ?? ladder.buttons[0]);
    // The tap goes to a point and not to a name, so the same point can be tapped again at the top,
    // where the button may be gone.
    await game.tapAt(lastSpot);
    if (ladder.choice) await game.tap(ladder.choice);
    expectSound(game);
  }
  expect(ladder.height()).toBe(ladder.top);

  const left = purse();
  await game.tapAt(lastSpot);
  // The extra tap may neither raise the height, nor take any material, nor open the hero's
  // level-up panel.
  expect([ladder.height(), purse(), game.panels.includes('PanelRoleLevelUp')]).toEqual([ladder.top, left, false]);
  expectSound(game);
  await game.restart();
  expect(ladder.height()).toBe(ladder.top);
});

test('gemstones merge through every quality, and the best into itself', async () => {
  const game = await startRich();
  await game.open('PanelGemstone');
  const results = [];
  for (const quality of [1, 2, 3, 4, 5, 6]) {
    // A merge may fail, so each try brings three new stones, and the loop ends as soon as the
    // success panel shows.
    for (let tries = 0; tries < 30 && !game.panels.includes('PanelMergeSuccess'); tries++) {
      for (const _petal of THREE) mgrGemstone.addGemstone(`gemstoneParry0${quality}`);
      await tapAll(game, 'CC_buttonMenuMain', 'CC_buttonMenuMerge');
      for (const _petal of THREE) await game.tap('CC_listGemstone2/0');
      await game.tap('CC_buttonMerge');
    }
    results.push(qualityOf(game.panel('PanelMergeSuccess').context.itemData));
    // The success panel must be closed here; left open, it would end the next quality's loop
    // before its first try.
    await game.tapAt(SHADE);
    expectSound(game);
  }
  // Qualities 1 to 5 each give the next one, while three stones of quality 6 give a 6 again.
  expect(results).toEqual([2, 3, 4, 5, 6, 6]);
});

test('the chest rises to its last level, and still opens there', async () => {
  // The chest begins at level 9, one below the last.
  const game = await startRich({ mgrGemstone: { boxLv: 9 } });
  await game.open('PanelGemstone');
  await game.tap('CC_buttonMenuBox');
  const openTen = () => game.tap('CC_buttonOpenBoxTen').then(() => takeItems(game));
  for (let taps = 0; taps < MOST_TAPS && !mgrGemstone.isBoxMaxLevel(); taps++) await openTen();

  const stones = mgrGemstone.getGemstones().length;
  await openTen();
  // One more opening at level 10 leaves the level as it is and still adds ten stones.
  expect([game.texts('CC_labelBoxLevel'), mgrGemstone.getGemstones().length]).toEqual([['10'], stones + 10]);
  expectSound(game);
});

test('every fashion can be claimed or bought, and worn', async () => {
  const game = await startRich();
  const fashions = Object.values(db.get_fashion_db());
  // The access pair tells how a fashion is had: a priced one gets its cost added to the purse, the
  // others have their source put on as equipment.
  for (const { access } of fashions) {
    const [way, source] = access;
    const price = way === 'BUY' ? db.get_from_shop_db(source)?.cost : undefined;
    if (price) mgrItems.addItemAmount(...price);
    else wearNewEquipment(source);
  }
  const { listPart, listItems } = await game.open('PanelWardrobe');
  for (let part = 0; part < listPart.numItems; part++) {
    await game.tap(`CC_listPart/${part}`);
    // The number of items is read again in each round, because the list is filled for the part
    // just tapped.
    for (let index = 0; index < listItems.numItems; index++) {
      await game.tap(`CC_listItems/${index}`);
      if (game.isShown('CC_buttonUnlock')) await game.tap('CC_buttonUnlock');
      else await game.tap('CC_buttonBuy').then(() => takeItems(game));
      await game.tap('CC_buttonWear');
      // Once a fashion is owned, neither way of getting it may still be offered.
      expect(['CC_buttonUnlock', 'CC_buttonBuy'].filter(button => game.isShown(button))).toEqual([]);
    }
  }
  expect(fashions.filter(({ id }) => !mgrClothing.isFashionUnlock(id))).toEqual([]);
  expectSound(game);
});
