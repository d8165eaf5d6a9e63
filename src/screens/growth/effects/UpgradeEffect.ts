import type { UiObject } from '@/toolkit/objects/UiObject';
import { OneShotEffect } from './OneShotEffect';

/** The light that rises round a pet or the winged hero with a new level. */
export class UpgradeEffect extends OneShotEffect {
  constructor(holder: UiObject) {
    super('upgrade', '2d/spine/chongwushengji_d/chongwushengji', holder.node);
    this.node.setPosition(0, 100);
    this.node.setScale(1.6);
  }

  play(): void {
    this.playOnce('chongwushengji');
  }
}
