/*
 * A round button for sharing, in the default blue.
 */
import { entry } from './looks';

export default entry('分享', 'share');
