/*
 * Draws one 540 by 76 row of odds over a loaded background.
 */
import { loader, widget } from '../kit/objects';
import { odds } from '../stage/odds';

export default widget({ size: [540, 76] }, [loader('CC_loaderDropBg', { fill: -4 }), odds]);
