/*
 * A round button captioned "privacy", in the default blue.
 */
import { entry } from './looks';

export default entry('隐私', 'privacy');
