/*
 * Shows the drop chances of the current and the next level in six rows under two headings, with a
 * floating chest that the frame partly covers.
 */
import { dialogFrame, rays } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog, image, instance, text } from '../kit/objects';
import { prose } from '../kit/style';

const heading = { ...prose(22), bold: true, midY: 78 };

/**
 * The headings' centres, 322 and 498, are each 40 more than those of the two ratios in `odds`, so
 * the columns have to move together.
 */
export default dialog({ size: [620, 668] }, [
  rays({ size: 640, centerX: 0, midY: -110, alpha: 0.25 }),
  image('', 'ui://stage/chest-whelp', { width: 282, centerX: 0, top: -282, motion: float(4) }),
  dialogFrame('掉落概率'),
  text('CC_labelCurLvl', '', { ...heading, midX: 322 }),
  text('CC_labelNextLvl', '', { ...heading, midX: 498 }),
  [1, 2, 3, 4, 5, 6].map(place =>
    instance(`CC_nodeQ${place}`, 'ui://stage/CustomStageDropItem', { centerX: 0, top: 22 + place * 86 }),
  ),
]);
