/*
 * A round gold button for the rewards of trying other games.
 */
import { entry } from './looks';

export default entry('试玩有礼', 'play', 'gold');
