/*
 * Plays the pet wheel through the headless game and compares what is drawn with what is granted. A
 * test opens the wheel with a chosen purse and record, taps a button, and learns the winners from
 * the item amounts, which rise at the tap and before the animation ends. Once the result dialog is
 * up, the tip of the pointer is turned into world space and matched against the radial fills of
 * the sectors. The icon found there must belong to the best prize won.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { Point } from '@/engine/math/Vec2';
import { CustomOneDrop } from '@/screens/growth/pets/wheel/CustomOneDrop';
import { mgrItems } from '@/systems/mgrItems';
import { UiImage } from '@/toolkit/objects/UiImage';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { present } from '../../systems/startManagers';
import { sees, takeItems } from '../taps';

/**
 * Serves both as the key of the drop table and as the key of the saved drop record, so the two
 * must stay the same.
 */
const WHEEL = 'petTurntable';
/**
 * Coins for a single draw; the five-fold button costs 50.
 */
const PRICE = 10;

/**
 * `wins` maps a row's index to how often it has been drawn already, so {0: 6} starts with six
 * draws of the first row behind it. With no wins the wheel starts full.
 */
async function openWheel(coins: number, wins: Record<number, number> = {}): Promise<Game> {
  const record = Object.fromEntries(Object.entries(wins).map(([index, count]) => [index, { count, itemIds: [] }]));
  const dropInfo = { [WHEEL]: { freeCount: 0, lastFreeRefreshTime: 0, record } };
  const game = await startGame({ seed: 3, items: { [ITEM_ID.PET_COIN]: coins }, record: { mgrDrop: { dropInfo } } });
  await game.open('PanelPet');
  await game.tap('CC_buttonMenuTurntable');
  return game;
}

/**
 * A prize's position in this list is its sector index, in `wins` as well as in the result of
 * `turn`.
 */
const prizeIds = () => present(db.getArr_from_drop_db(WHEEL)).map(row => row.dropItems[0][0]);
/**
 * Read afresh at each call, because the number of sectors changes while the wheel is played.
 */
const sectorsOf = (game: Game) =>
  game.panel('PanelPet').nodeContainer.children.filter(child => child instanceof CustomOneDrop);

/** The share of a turn from the right, counter-clockwise, as the engine counts radial fills. */
const turnOf = ({ x, y }: Point) => Math.atan2(y, x) / (2 * Math.PI);

/** The icons of the prizes that the pointer's tip is over, read from what is drawn. */
function pointedAt(game: Game): string[] {
  // Converting a point of the pointer's own node takes its current rotation into account, so the
  // pointer's angle need not be known here.
  const tip = game.panel('PanelPet').nodePoint.node.convertToWorldSpace({ x: 0, y: 120 });
  const sectors = sectorsOf(game);
  const onPies = sectors.filter(sector =>
    sector.children.some(pie => {
      if (!(pie instanceof UiImage) || !pie.isShown || pie.fillMethod !== 'radial') return false;
      const { node, fillStart, fillRange } = pie.sprite;
      // Distance from the start of the fill, in turns, measured in the direction of the fill; the
      // sign turns clockwise fills round so that one comparison does for both.
      const past = (turnOf(node.convertToNodeSpace(tip)) - fillStart) * Math.sign(fillRange);
      // The remainder in JavaScript keeps the sign, hence the 2 added first. With the tip at -0.1,
      // a start of 0.8 and a range of 0.25, past is -0.9, which becomes 1.1 and then 0.1: inside
      // the pie.
      return (past + 2) % 1 < Math.abs(fillRange);
    }),
  );
  // Where no pie lies, the jackpot's golden ground shows.
  const hit = onPies.length > 0 ? onPies : sectors.filter(sector => sector.nodeSpecial.isShown);
  return hit.map(sector => {
    const icon = sector.nodeSpecial.isShown ? sector.loaderFinal : sector.loaderNormal;
    // A local x of zero means that the tip lies on the icon's middle axis, which is stricter than
    // lying somewhere in the sector.
    expect(icon.sprite.node.convertToNodeSpace(tip).x).toBeCloseTo(0);
    return icon.url;
  });
}

/** Turns, and answers the rows whose items the tap has granted. */
async function turn(game: Game, button: string): Promise<number[]> {
  // Amounts must be read before the tap, since a rise is the sole sign of which rows were won. A
  // row that is won twice in one go is still listed once.
  const before = prizeIds().map(id => mgrItems.getItemAmount(id));
  await game.tap(button);
  const won = prizeIds().flatMap((id, index) => (mgrItems.getItemAmount(id) > before[index] ? index : []));
  // The dialog must not cut the animation short: nothing may open during these 1.8 seconds, and
  // then it has half a second to appear.
  game.step(1.8);
  expect(game.panels).toEqual(['PanelPet']);
  await game.until(() => game.panels.includes('PanelGetItemDialog'), 0.5);
  // Rows that come later count as better, so after five draws the highest index is expected. The
  // list of one also demands that the tip is over exactly one sector.
  expect(pointedAt(game)).toEqual([db.get_from_item_db(prizeIds()[Math.max(...won)])?.icon]);
  await takeItems(game);
  game.step(0.5);
  return won;
}

test('the pointer stops on the granted prize, for every sector and as the wheel empties', async () => {
  const game = await openWheel(9999);
  const seen = new Set<number>();
  const sectorCounts = new Set<number>();
  while (seen.size < prizeIds().length) {
    const [won] = await turn(game, 'CC_buttonTurn');
    seen.add(won);
    sectorCounts.add(sectorsOf(game).length);
    // Index 6 is the jackpot; winning it brings all seven sectors back.
    if (won === 6) expect(sectorsOf(game)).toHaveLength(7);
  }
  expect(sectorCounts.size).toBeGreaterThan(2);
  expect(game.errors).toEqual([]);
});

test('the second button draws five times, and points at the best prize', async () => {
  // Four rounds of 50 use up 200 of the 249 coins and leave 49, one short of a fifth round.
  const game = await openWheel(20 * PRICE + 49);
  for (let round = 0; round < 4; round++) await turn(game, 'CC_buttonTurnTen');
  await game.tap('CC_buttonTurnTen');
  await sees(game, '宠物币不足，无法五连！');
  expect(game.texts('CC_labelGoldNum')).toEqual(['49']);
});

test('a jackpot left over in the record refills the wheel before the draw', async () => {
  // These counts use up every sector, as the empty list below confirms, so the single turn can
  // succeed only on a refilled wheel.
  const game = await openWheel(PRICE, { 0: 6, 1: 4, 2: 3, 3: 2, 4: 1, 5: 1, 6: 1 });
  expect(sectorsOf(game)).toEqual([]);
  expect(await turn(game, 'CC_buttonTurn')).toHaveLength(1);
});

test('a turning wheel refuses everything, and too few coins say so', async () => {
  // 19 coins pay for one turn and leave 9. The second tap must therefore complain about the
  // turning wheel, and the later one about the coins.
  const game = await openWheel(2 * PRICE - 1);
  for (const button of ['Turn', 'Turn', 'MenuHatch', 'AddPetGold', 'Back']) await game.tap(`CC_button${button}`);
  expect([game.panels, game.isShown('CC_nodePoint')]).toEqual([['PanelPet'], true]);
  await sees(game, '正在转动转盘！');
  await takeItems(game);
  game.step(0.5);
  await game.tap('CC_buttonTurn');
  await sees(game, '宠物币不足！');
  // Still 9, so the refused taps have cost nothing.
  expect(mgrItems.getItemAmount(ITEM_ID.PET_COIN)).toBe(PRICE - 1);
});
