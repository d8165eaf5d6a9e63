/*
 * Builds the attack mark, whose transitions are cc_chongneng1 and cc_idle1.
 */
import { markIcon } from './markIcon';

export default markIcon('attack', 'cc_chongneng1', 'cc_idle1');
