/*
 * A round button captioned "game box", in the default blue.
 */
import { entry } from './looks';

export default entry('游戏盒', 'box');
