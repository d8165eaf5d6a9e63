/*
 * Lays out a pet's cell for a list: picture, quality frame, stars and level, with marks for being
 * selected and being followed.
 */
import { FLAG, image, loader, text, widget } from '../kit/objects';
import { type } from '../kit/style';
import { cellFrame, cellSelection } from '../kit/widgets';
import { picture, stars } from './parts';

/**
 * Stars of 22 at steps of 12 overlap by 10. They come after the selection mark, so it does not
 * cover them.
 */
export default widget({ size: 92, controllers: { CC_controllerFollow: FLAG, CC_controllerSelect: FLAG } }, [
  cellFrame('CC_loaderQuality', { size: 92 }),
  loader('CC_loaderPet', { size: [84, 92], center: [46, 44] }),
  cellSelection({ show: { CC_controllerSelect: true } }),
  stars(22, 12, { center: [46, 87] }),
  text('CC_labelLevel', '', { ...type.number, right: 5, midY: 17 }),
  image('CC_nodeFollowed', picture('follow-flag'), { at: [-9, -9], show: { CC_controllerFollow: true } }),
]);
