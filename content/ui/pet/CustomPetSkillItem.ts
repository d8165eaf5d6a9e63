/*
 * Draws the free slot that CustomPetNormalSkill embeds for `unlock`.
 */
import { image, widget } from '../kit/objects';
import { picture } from './parts';

export default widget({ size: 74, opaque: false }, [image('', picture('slot-free'), { fill: -5 })]);
