import type { ClothingRow } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { FASHIONS, type LookPart, setPieceId } from './rules/fashions';
import { byId } from './rules/rows';

/** A piece names every slot of its part, so that nothing of the piece before it stays. */
const SLOTS: Record<LookPart, string[]> = {
  WEAPON: ['weapon'],
  HEADWEAR: ['toukui', 'toukui_h', 'hair-fringe', 'toufa', 'brows'],
  TOP: ['body', 'arm-near', 'arm-far', 'pauldron', 'hand-near', 'hand-far'],
  BOTTOMS: ['skirt', 'belt', 'tassel', 'leg-near', 'leg-far'],
  BOOTS: ['boot-near', 'boot-far'],
};
const ANGRY_HAIR = ['anger-hair', 'anger-back'];
const ANGRY_EYES = ['anger-eye'];

/** A slot for which the rig has no picture is emptied. */
function clothing(id: string, part: LookPart, rig: string, slots = SLOTS[part]): ClothingRow {
  return {
    id,
    part,
    partSpine: `skeletons/${rig}`,
    attachments: slots.map(slot => [slot, slot, slot]),
    effectFrameRate: 0,
    effAttachments: [],
  };
}

/** The red headband is the hero's own head. */
const OWN_HEAD = setPieceId('traveller', 'HEADWEAR');

export default byId([
  ...FASHIONS.map(({ id, part, rig }) => clothing(id, part, id === OWN_HEAD ? 'hero' : rig)),
  clothing('angerHair', 'HEADWEAR', 'hero-rage', ANGRY_HAIR),
  clothing('angerEye', 'HEADWEAR', 'hero-rage', ANGRY_EYES),
  clothing('noAngerHair', 'HEADWEAR', 'hero', ANGRY_HAIR),
  clothing('noAngerEye', 'HEADWEAR', 'hero', ANGRY_EYES),
]) satisfies Rows<'clothing_db'>;
