import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/** An empty widget. Placing it in a package makes that package depend on "base". */
export class CustomComponentInBase extends defineView(CustomComponentBase, 'ui://base/CustomComponentInBase') {}
