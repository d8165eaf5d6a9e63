/*
 * Builds the recovery mark, whose transition names carry no number.
 */
import { markIcon } from './markIcon';

export default markIcon('recovery', 'cc_chongneng', 'cc_idle');
