import { Color } from '@/engine/math/Color';
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Label } from '@/engine/text/Label';
import { tween } from '@/engine/tween/Tween';
import type { StageGame } from './StageGame';

/** A heavy hit, a hit on the player's side, or any other. */
export type HurtKind = 'heavy' | 'own' | 'plain';

const COLORS: Partial<Record<HurtKind, Color>> = { heavy: new Color(192, 130, 255), own: new Color(255, 109, 161) };
const RISE = 55;

/** Lets a copy of the template pop up where the template is, rise and vanish. */
export function showHurtNumber(arena: StageGame, template: Node, damage: number, kind: HurtKind): void {
  const number = instantiate(template);
  const label = number.getComponentInChildren(Label);
  if (label) {
    label.string = String(damage);
    label.color = COLORS[kind] ?? label.color;
  }
  number.active = true;
  arena.addHurtNum(number);
  number.setWorldPosition(template.worldPosition);
  number.setScale(0);
  tween(number)
    .to(0.2, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' })
    .by(0.2, { y: RISE })
    .call(() => number.destroy())
    .start();
}
