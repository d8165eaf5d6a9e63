import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/** The small shield at the end of a blood bar. */
export class CustomBuff extends defineView(CustomComponentBase, 'ui://game/CustomBuff') {}
