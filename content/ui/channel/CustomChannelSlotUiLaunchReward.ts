/*
 * A round gold button captioned "sidebar", with the sidebar sign.
 */
import { entry } from './looks';

export default entry('侧边栏', 'sidebar', 'gold');
