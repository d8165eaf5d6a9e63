import { slotView } from './looks';

export default slotView([84, 84], []);
