import { PanelBase } from '@/ui/view/PanelBase';

/** A panel that takes the whole screen, so that those below it need not be drawn. */
export class CoverBase<Context extends object = object> extends PanelBase<Context> {
  override isScreenSized(): boolean {
    return true;
  }

  override isHideAllBottomPanel(): boolean {
    return true;
  }
}
