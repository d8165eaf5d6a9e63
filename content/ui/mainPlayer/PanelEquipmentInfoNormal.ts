/*
 * Builds the dialog that only shows a piece: the shared sheet and a strip with its strengthening,
 * with nothing to pay or press for an upgrade.
 */
import { closeHint, frame, ribbon } from '../kit/frames';
import { dialog, FLAG, image, text } from '../kit/objects';
import { color, outlined } from '../kit/style';
import { boostStrip, GAIN, sheetControllers, wideSheet } from './sheet';

/**
 * Takes the place of the green of `GAIN` at the highest level.
 */
const AT_MAX = { color: color.goldText, strokeColor: color.ink };

export default dialog({ size: [640, 452], controllers: { bMax: FLAG, ...sheetControllers } }, [
  image('', 'ui://mainPlayer/dummy', { at: [-48, -174] }),
  frame(),
  ribbon('装备详情', { centerX: 20, top: -32, width: 250 }),
  wideSheet(108),
  boostStrip(84, [
    text('CC_labelUpgrade', '', {
      ...outlined(34),
      ...GAIN,
      centerX: 0,
      centerY: 0,
      pages: { bMax: { true: AT_MAX } },
    }),
  ]),
  closeHint(),
]);
