import { float } from '../kit/motion';
import { image, loader, widget } from '../kit/objects';
import { common } from '../kit/style';
import { CELL, cornerText, itemIcon, qualityFrame } from './cells';

const controllers = { bUp: ['none', 'true', 'false'], shape: ['square', 'round'] };

export default widget({ size: CELL, pivot: 0.5, controllers }, [
  // A relic's medal has none of the room that the square frames keep above for their crest.
  qualityFrame({ pages: { shape: { round: { dy: 11, height: CELL - 9 } } } }),
  itemIcon({ pivot: 0.5, pages: { shape: { round: { scale: 0.88 } } } }),
  loader('CC_loadEffLiZi', { fill: true }),
  cornerText('CC_labelLvl'),
  cornerText('CC_labelAmount'),
  image('', common('sign-up'), { size: 35, right: -1, top: 3, show: { bUp: true }, motion: float(4, 1) }),
]);
