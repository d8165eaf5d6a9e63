/*
 * Builds the defence mark, whose transitions are cc_chongneng2 and cc_idle2.
 */
import { markIcon } from './markIcon';

export default markIcon('defence', 'cc_chongneng2', 'cc_idle2');
