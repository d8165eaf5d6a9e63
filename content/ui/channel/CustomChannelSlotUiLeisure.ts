/*
 * A round jade button with a tea sign, captioned "take a break".
 */
import { entry } from './looks';

export default entry('歇一会', 'tea', 'jade');
