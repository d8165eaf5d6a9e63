/*
 * Shows a lock as one image, whose picture changes with CC_ctrlLock.
 */
import { FLAG, image, widget } from '../kit/objects';
import { picture } from './parts';

export default widget({ size: [116, 66], pivot: 0.5, controllers: { CC_ctrlLock: FLAG } }, [
  image('', picture('lock-off'), { fill: -3, pages: { CC_ctrlLock: { true: { icon: picture('lock-on') } } } }),
]);
