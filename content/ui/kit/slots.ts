import type { CHANNEL_MODULE_DB_ID } from '@/config/ids/rows';
import type { Pair } from '@/toolkit/packageData';
import { type InstanceOptions, instance } from './objects';

/** The size of a round entry with its name. */
export const ENTRY_SIZE: Pair = [84, 92];

/** The slots that are no round entry. What the host draws is square, and begins at the slot's upper left corner. */
export const SLOT_SIZES = {
  '4399_logo': [168, 54],
  jump_game_list: [600, 116],
  jump_game_single: [92, 92],
  subscribe: [170, 56],
  subscribe2: [212, 56],
  tavo_more_game: [196, 56],
  channel_more_game_single: [112, 112],
  game_club: [84, 84],
  grid_ad: [128, 128],
  recommendation: [112, 112],
  style_ad: [220, 220],
} satisfies Partial<Record<CHANNEL_MODULE_DB_ID, Pair>>;

const sizes: Partial<Record<CHANNEL_MODULE_DB_ID, Pair>> = SLOT_SIZES;

/**
 * A place for a feature of the host. It needs a row in `channel_slot_db`, and hides where the host lacks the feature.
 * What the host draws shows while the slot's panel is on top, so such a slot belongs on no page of a panel.
 */
export const channelSlot = (moduleId: CHANNEL_MODULE_DB_ID, options: InstanceOptions = {}) =>
  instance(moduleId, 'ui://channel/CustomChannelSlot', {
    size: sizes[moduleId] ?? ENTRY_SIZE,
    title: moduleId,
    ...options,
  });
