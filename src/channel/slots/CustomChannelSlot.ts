import { GGraph } from '@/toolkit/objects/GGraph';
import { defineView } from '@/ui/view/defineView';
import { CustomChannelSlotBase } from './CustomChannelSlotBase';

/** The slot that layouts place. It needs no code in its panel. */
export class CustomChannelSlot extends defineView(CustomChannelSlotBase, 'ui://channel/CustomChannelSlot', () => ({
  CC_graphBg: GGraph,
})) {}
