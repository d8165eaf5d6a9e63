/*
 * Lays out a worn relic's details for reading only, without any buttons besides the closing hint.
 */
import { closeHint, frame } from '../kit/frames';
import { dialog, FLAG } from '../kit/objects';
import { cauldron, loweredArms } from './cauldron';
import { attributesAndTrait, halo, highestLevelMark, relicAndName } from './relicCard';

/**
 * A negative scaleX mirrors the cauldron for the right side, so the mark moves to the left.
 */
export default dialog({ size: [576, 412], controllers: { CC_bMaxCtrl: FLAG } }, [
  halo(),
  frame(),
  cauldron({ at: [492, 8], scale: [-0.92, 0.92] }, loweredArms()),
  highestLevelMark({ left: 30 }),
  relicAndName,
  attributesAndTrait(118),
  closeHint(),
]);
