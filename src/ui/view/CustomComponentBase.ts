import { FguiViewBase } from './FguiViewBase';

/** The base of widgets: list cells, slots, bars and pages that live inside panels. */
export class CustomComponentBase<Context extends object = object> extends FguiViewBase<Context> {
  override readonly viewType = 'CustomComponentBase';
}
