/*
 * A round button captioned "desktop", with the shortcut sign.
 */
import { entry } from './looks';

export default entry('桌面', 'shortcut');
