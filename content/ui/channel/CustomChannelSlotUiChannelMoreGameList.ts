/*
 * A round button captioned "more", in the default blue.
 */
import { entry } from './looks';

export default entry('更多', 'more');
