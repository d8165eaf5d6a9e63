/*
 * A lone guard picture, 36 units square, which CustomBloodBar shows in its shield clip.
 */
import { image, widget } from '../kit/objects';

export default widget({ size: 36, opaque: false }, [image('', 'ui://game/guard')]);
