/*
 * An empty, see-through widget that carries just one transition, the fade-in cc_transIn.
 */
import { fadeIn, transition } from '../kit/motion';
import { widget } from '../kit/objects';

export default widget({ size: 100, opaque: false, transitions: [transition('cc_transIn', { '': fadeIn() })] }, []);
