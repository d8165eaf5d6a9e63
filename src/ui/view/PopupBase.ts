import { PanelBase } from './PanelBase';

/** A dialog that pops open and closes on a tap beside it. */
export class PopupBase<Context extends object = object> extends PanelBase<Context> {
  override isClickShadowClose(): boolean {
    return true;
  }

  override useOpenTween(): boolean {
    return true;
  }
}
