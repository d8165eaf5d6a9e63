import { PanelBase, PanelStype } from '@/ui/view/PanelBase';

/** A panel that takes the whole screen, so that those below it need not be drawn. */
export class CoverBase<Context extends object = object> extends PanelBase<Context> {
  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override isHideAllBottomPanel(): boolean {
    return true;
  }
}
