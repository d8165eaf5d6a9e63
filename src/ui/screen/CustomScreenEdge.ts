import { screen } from '@/engine/screen';
import { log } from '@/foundation/log';
import { GGraph } from '@/toolkit/objects/GGraph';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** Covers what a very tall or very wide screen has left around the design area. */
export class CustomScreenEdge extends defineView(CustomComponentBase, 'ui://base/CustomScreenEdge', () => ({
  cc_nodeBottom: GGraph,
  cc_nodeContent: GGraph,
  cc_nodeLeft: GGraph,
  cc_nodeRight: GGraph,
  cc_nodeTop: GGraph,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    log.log('CustomScreenEdge.onResourceLoaded');
    screen.border = this.node;
    for (const side of [this.nodeTop, this.nodeBottom, this.nodeLeft, this.nodeRight]) side.onClick(leaveDialog);
    this.refreshEdge();
  }

  /** The view manager makes a new one when it next fits the screen. */
  override onResourceFailed(): void {
    this.dispose();
  }

  @requireResourceLoaded
  refreshEdge(): void {
    const { width, height, fullWidth, fullHeight } = ViewManager;
    this.setSize(fullWidth, fullHeight);
    this.nodeContent.setSize(width, height);
    this.setPosition((width - fullWidth) / 2, (height - fullHeight) / 2);
    // On most screens nothing is left over, and the border then costs nothing to draw.
    this.visible = fullWidth > width || fullHeight > height;
  }
}

/** A tap beside the game is also one beside its dialog. */
function leaveDialog(): void {
  const panel = ViewManager.getTopPanel();
  if (panel?.isClickShadowClose() && panel.appearance?.isSeen) panel.close();
}
