import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import type { SlotUiContext } from './CustomChannelSlotBase';

/** What the game draws inside a slot. */
export class SlotUiBase extends CustomComponentBase<SlotUiContext> {}
