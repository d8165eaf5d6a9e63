/*
 * Shows one skill slot in one of three states: closed with the star requirement, free, or holding
 * a skill's icon. CC_controllerState shows one state's elements and hides the other two.
 */
import { group, image, instance, loader, text, widget } from '../kit/objects';
import { type } from '../kit/style';
import { picture } from './parts';

export default widget({ size: 74, pivot: 0.5, controllers: { CC_controllerState: ['lock', 'unlock', 'wear'] } }, [
  group('', { show: { CC_controllerState: 'lock' } }, [
    image('', picture('slot-closed'), { fill: -5 }),
    text('CC_labelNeedStar', '', { ...type.number, centerX: 10, centerY: 22 }),
  ]),
  instance('', picture('CustomPetSkillItem'), { fill: true, show: { CC_controllerState: 'unlock' } }),
  loader('CC_loaderIcon', { fill: -4, show: { CC_controllerState: 'wear' } }),
]);
