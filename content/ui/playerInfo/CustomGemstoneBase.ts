/*
 * Builds a gemstone slot, 128 by 148, whose state is either 'lock' or 'have'.
 */
import { slotFace } from '../gemstone/stones';
import { widget } from '../kit/objects';

export default widget({ size: [128, 148], controllers: { CC_controllerState: ['lock', 'have'] } }, [
  slotFace(['have']),
]);
