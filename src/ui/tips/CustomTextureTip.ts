/*
 * Builds a node for the given picture in code once the resource has loaded, and keeps the tip
 * flush with the right edge of the screen.
 */
import { Sprite } from '@/engine/draw/Sprite';
import { Node } from '@/engine/Node';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Transition } from '@/toolkit/motion/Transition';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { ScreenTip } from './ScreenTip';

const PICTURE_SIZE = 100;

/** Shows a picture in the upper right corner until it is removed. */
export class CustomTextureTip extends defineView(
  ScreenTip<{ texture: SpriteFrame }>,
  'ui://base/CustomTextureTip',
  () => ({ cc_transIn: Transition }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const picture = new Node('texture');
    picture.addComponent(Sprite).spriteFrame = this.context.texture;
    picture.setContentSize(PICTURE_SIZE, PICTURE_SIZE);
    picture.setAnchorPoint(1, 1);
    // The anchor is the picture's upper right corner, so x is where it ends: in a tip 300 wide,
    // the picture spans 200 to 300.
    picture.setPosition(this.width, 0);
    this.node.addChild(picture);
  }

  protected override place(): void {
    this.setPosition(ViewManager.width - this.width, 0);
  }
}
