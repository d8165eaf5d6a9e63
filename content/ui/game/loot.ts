/*
 * Provides the list of drops and the chest shown in its stead, shared by the bag and the
 * settlement dialogs. Options are spread last, so a caller can override the defaults.
 */
import { group, image, list, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { prose } from '../kit/style';

/** Three rows of five drops. */
export const lootList = (options: Options) =>
  list('CC_listItems', {
    item: 'ui://base/CustomEquipmentItem',
    size: [576, 348],
    centerX: 0,
    columns: 5,
    gap: 14,
    padding: 10,
    ...options,
  });

/**
 * Does not look at the list itself; the caller decides when it shows.
 */
export const emptyChest = (words: string, options: Options) =>
  group('CC_nodeNoneReward', { size: [300, 210], centerX: 0, ...options }, [
    image('', 'ui://game/chest-empty', { width: 160, centerX: 0, top: 0 }),
    text('', words, { ...prose(22), bold: true, centerX: 0, midY: 196 }),
  ]);
