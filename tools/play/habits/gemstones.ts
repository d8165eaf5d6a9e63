/*
 * Tends the gemstones in one visit: opens chests, wears what is better, then merges the spares.
 * The order matters, since chests supply the stones to wear and to merge, and a merge can yield a
 * stone worth wearing, which is why wearBetter runs again after one.
 */
import { ITEM_ID } from '@/config/Const';
import { CustomGemstone } from '@/screens/growth/gemstones/CustomGemstone';
import { NINE, THREE } from '@/screens/numbered';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { bestFirst, qualityOf } from '@/systems/rules/quality';
import { type Habit, leave, search, waitWhile } from '../moves';
import { cellsOf, hasBadge, sees } from '../sight';

const SPARES = 'CC_listGemstone2';

const coins = () => mgrItems.getItemAmount(ITEM_ID.COIN);
const stoneCount = () => mgrGemstone.getGemstones().length;

export function* tendGemstones(hasErrands: boolean): Habit {
  if (!sees('CC_buttonGemstone') || !(hasErrands || hasBadge('CC_buttonGemstone'))) return;
  yield 'CC_buttonGemstone';
  yield* openChests();
  yield* wearBetter();
  if (yield* mergeSpares()) yield* wearBetter();
  yield leave();
}

/** Half of his coins are for the wardrobe and the shop. */
function* openChests(): Habit {
  const { boxOneCost, boxTenCost } = mgrGemstone.baseConfig;
  // Fixed before the first purchase, or the half would shrink with each chest. With 1000 coins and
  // prices of 300 and 40, he opens one lot of ten (700 left), then five single ones, and stops at
  // exactly 500.
  const savings = coins() / 2;
  yield 'CC_buttonMenuBox';
  if (hasBadge('CC_buttonOpenBoxFree')) yield* open('CC_buttonOpenBoxFree');
  while (coins() - boxTenCost >= savings) yield* open('CC_buttonOpenBoxTen');
  while (coins() - boxOneCost >= savings) yield* open('CC_buttonOpenBoxOne');
}

function* open(button: string): Habit {
  const before = stoneCount();
  yield button;
  // The loops above read the coins again only after the new stones have arrived.
  yield* waitWhile(() => stoneCount() === before);
}

function* wearBetter(): Habit {
  yield 'CC_buttonMenuMain';
  for (const slot of NINE.map(slotId => `PanelGemstone/CC_slot${slotId}`).filter(hasBadge)) {
    yield slot;
    const spares = cellsOf('CC_listGemstone', CustomGemstone).filter(cell => !cell.nodeWeared.visible);
    // One stone at most, and no gesture at all if every stone in the list is worn.
    yield* spares.slice(0, 1);
  }
}

/** The best first, as the list has them. Answers whether there were three of a quality. */
function* mergeSpares(): Habit<boolean> {
  for (let hasMerged = false; ; hasMerged = true) {
    const qualities = bestFirst(mgrGemstone.getGemstones()).map(qualityOf);
    // Qualities of 5, 4, 4, 4, 3 give 4, the best that occurs three times.
    const quality = qualities.find(wanted => qualities.filter(other => other === wanted).length >= THREE.length);
    if (quality === undefined) return hasMerged;

    if (!hasMerged) yield 'CC_buttonMenuMerge';
    for (const _petal of THREE) {
      const isAlike = ({ itemData }: CustomGemstone) => itemData !== undefined && qualityOf(itemData) === quality;
      // The list may stand anywhere, so he searches upwards first and then the other way.
      const stone =
        (yield* search(SPARES, CustomGemstone, isAlike, 'up')) ?? (yield* search(SPARES, CustomGemstone, isAlike));
      if (!stone) return hasMerged;
      yield stone;
    }
    yield 'PanelGemstone/CC_buttonMerge';
  }
}
