import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/** An empty cell in the colour of its controller "quality". No screen places one. */
export class CustomQualityBg extends defineView(CustomComponentBase, 'ui://base/CustomQualityBg') {}
