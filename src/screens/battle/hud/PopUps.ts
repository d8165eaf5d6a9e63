import type { Actor } from '@/battle/actor/Actor';
import { tween } from '@/engine/tween/Tween';
import type { PanelGame } from '@/screens/battle/PanelGame';
import { CustomExp } from './CustomExp';
import { CustomSkillName } from './CustomSkillName';
import { placeOver } from './placeOver';
import { WidgetPool } from './WidgetPool';

const NAME_SCALE = 0.8;
const EXP_WIDTH = 150;
const EXP_HEIGHT = 30;

/** What shows beside a fighter for a moment: gained experience and the names of skills. */
export class PopUps {
  private readonly customExpPool = new WidgetPool(CustomExp);
  private readonly shownExps = new Set<CustomExp>();
  private readonly skillNamePool = new WidgetPool(CustomSkillName);
  /** By fighter, for as long as one of his names shows: the pictures that wait behind it. */
  private readonly skillQueues = new Map<Actor, string[]>();

  constructor(private readonly panel: PanelGame) {}

  showExp(actor: Actor, value: number): void {
    const float = this.customExpPool.take(this.panel.nodeHurtValueRoot);
    // This layer lies on the map.
    const x = actor.x - 80;
    float.setPosition(x, this.freeLineAt(x, Math.round(-actor.y) - 60));
    this.shownExps.add(float);
    float.fillData(value, () => {
      this.shownExps.delete(float);
      this.customExpPool.put(float);
    });
  }

  /** Foes who fall together each bring a gain. Two lines below the first, one would lie on the hero's feet. */
  private freeLineAt(x: number, y: number): number {
    if (this.isFree(x, y)) return y;

    let line = y + EXP_HEIGHT;
    while (!this.isFree(x, line)) line -= EXP_HEIGHT;
    return line;
  }

  /** Whether a gain that sets out there covers none of the others. */
  private isFree(x: number, y: number): boolean {
    for (const shown of this.shownExps) {
      const isBeside = Math.abs(shown.x - x) >= EXP_WIDTH;
      const isAbove = y <= shown.y - shown.risen - EXP_HEIGHT;
      const isBelow = y >= shown.y + EXP_HEIGHT;
      if (!isBeside && !isAbove && !isBelow) return false;
    }
    return true;
  }

  /** One fighter's names follow one another; different fighters don't wait for each other. */
  queueSkillName(fighter: Actor, icon: string): void {
    const waiting = this.skillQueues.get(fighter);
    if (waiting) {
      waiting.push(icon);
      return;
    }
    this.skillQueues.set(fighter, [icon]);
    this.showNextName(fighter, this.skillNamePool.take(this.panel.nodeSkillNameRoot));
  }

  private showNextName(fighter: Actor, popUp: CustomSkillName): void {
    const icon = this.skillQueues.get(fighter)?.shift();
    if (icon === undefined) {
      popUp.hideIcon();
      this.skillNamePool.put(popUp);
      this.skillQueues.delete(fighter);
      return;
    }
    placeOver(popUp, fighter, this.panel.camera, -120, 240);
    popUp.fillData(icon);
    popUp.setScale(0);
    tween(popUp)
      .to(0.3, { scaleX: NAME_SCALE, scaleY: NAME_SCALE }, { easing: 'backOut' })
      .delay(0.3)
      .call(() => this.showNextName(fighter, popUp))
      .start();
  }
}
