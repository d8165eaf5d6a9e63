/*
 * Reads loot boxes from a table and draws their contents. load folds the numbered fields of the
 * rows into a map of boxes; open rolls a box's trigger, lets drawContents choose by ratio type and
 * follows nested boxes down to items. preview walks the same map without rolling. Both see only
 * the contents that FrameworkAdapter reports as enabled, and load must have run before either
 * finds a box.
 */
import * as v from 'valibot';
import type { ItemPair } from '@/config/Const';
import type { Key } from '@/config/DataBase';
import { number, readOptionalTable, text } from '@/config/optionalTable';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { calcWheelTarget, random } from '@/foundation/helpers/random';

/** An item, or another box to open. */
export interface BoxContent {
  /**
   * A chance out of 10000 for ratio type 1, a weight for type 2, and without effect for type 3.
   */
  ratio: number;
  itemId: string;
  minAmount: number;
  maxAmount: number;
  /**
   * Goes before itemId: a content with both opens the box and ignores the item.
   */
  boxId: string;
}

interface Box {
  ratioType: number;
  triggerRatio: number;
  contents: BoxContent[];
}

const RATIO_TYPE = { EACH_BY_CHANCE: 1, ONE_BY_WEIGHT: 2, ALL: 3 };
/** Chances are parts of this. */
const CERTAIN = 10000;
/** A source row spreads up to five contents over numbered fields. */
export const CONTENT_POSITIONS = [1, 2, 3, 4, 5];

/**
 * The schema is loose because contentAt still needs the numbered fields, which a strict object
 * schema wouldn't pass on.
 */
const SourceRows = v.array(v.looseObject({ ratioType: number, triggerRatio: number }));

/** The boxes of `origin_item_box_db`, ready to be opened. */
export class ItemBoxes {
  private readonly item_box_db = new Map<string, Box>();

  load(): void {
    for (const [id, rows] of readOptionalTable('origin_item_box_db', SourceRows)) {
      // Without this, reading rows[0] of an empty list would throw.
      if (rows.length === 0) continue;
      const contents = rows.flatMap(row => CONTENT_POSITIONS.map(position => contentAt(row, position)));
      // The first row decides for the whole box; these two fields of later rows aren't used,
      // though their contents are.
      const { ratioType, triggerRatio } = rows[0];
      this.item_box_db.set(id, {
        ratioType,
        triggerRatio,
        contents: contents.filter(each => each.itemId || each.boxId),
      });
    }
  }

  /** An id without a box gives nothing. */
  open(boxId: Key): ItemPair[] {
    const box = this.item_box_db.get(String(boxId));
    // A nested box comes through here too and rolls its own trigger.
    if (!box || !happens(box.triggerRatio)) return [];

    return drawContents(box).flatMap((content): ItemPair[] =>
      content.boxId ? this.open(content.boxId) : [[content.itemId, random(content.minAmount, content.maxAmount)]],
    );
  }

  /** Every item that the boxes can give, also from boxes within them. */
  preview(boxIds: readonly Key[]): string[] {
    const itemIds = new Set<string>();
    // A set that grows while it is walked reaches every nested box once.
    const reached = new Set(boxIds.map(String));
    for (const boxId of reached) {
      // Ratios play no part, so even a content with ratio 0 is listed. An unknown box id adds
      // nothing.
      for (const content of enabledContents(this.item_box_db.get(boxId))) {
        if (content.boxId) reached.add(content.boxId);
        else itemIds.add(content.itemId);
      }
    }
    // Sorted as strings, so '11' comes before '2'.
    return [...itemIds].sort();
  }
}

function contentAt(row: Record<string, unknown>, position: number): BoxContent {
  // The maximum is raised to the minimum, so that a row with minimum 2 and maximum 0 gives exactly
  // 2 and random never gets a reversed range.
  const minAmount = v.parse(number, row[`minAmount_${position}`]);
  return {
    ratio: v.parse(number, row[`ratio_${position}`]),
    itemId: v.parse(text, row[`itemId_${position}`]),
    minAmount,
    maxAmount: Math.max(minAmount, v.parse(number, row[`maxAmount_${position}`])),
    boxId: v.parse(text, row[`boxId_${position}`]),
  };
}

function happens(ratio: number): boolean {
  // A ratio of 10000 or more skips the roll; one of 2500 passes on a roll of 2500 or less.
  return ratio >= CERTAIN || random(CERTAIN) <= ratio;
}

function enabledContents(box?: Box): BoxContent[] {
  return box?.contents.filter(content => FrameworkAdapter.ItemManager_isBoxContentEnabeld(content)) ?? [];
}

function drawContents(box: Box): BoxContent[] {
  // Filtering comes before the draw, so disabled contents take no share of the weights.
  const contents = enabledContents(box);
  if (box.ratioType === RATIO_TYPE.ALL) return contents;
  if (box.ratioType === RATIO_TYPE.EACH_BY_CHANCE) return contents.filter(content => happens(content.ratio));

  // A ratio type outside the three known ones draws nothing.
  const drawn = box.ratioType === RATIO_TYPE.ONE_BY_WEIGHT ? calcWheelTarget(contents, 'ratio') : null;
  return drawn ? [drawn] : [];
}
