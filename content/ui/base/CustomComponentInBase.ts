/*
 * Defines an empty widget without size or children.
 */
import { widget } from '../kit/objects';

export default widget({ size: 0, opaque: false }, []);
