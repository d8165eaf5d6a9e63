/*
 * Keeps a bar on the map in step with one fighter. Binding a node looks up the prefab's parts, and
 * each update then copies the fighter's present figures into them. Without a full set of parts the
 * figures are skipped, while the base class's update still runs.
 */
import { ProgressBar } from '@/engine/draw/ProgressBar';
import { Color } from '@/engine/math/Color';
import type { Node } from '@/engine/Node';
import { Label } from '@/engine/text/Label';
import { CTools } from '@/foundation/CTools';
import { type Fighter, OverheadActor } from '../overlays/OverheadActor';
import type { Point } from '../Point';

type Measured = Fighter &
  Readonly<Record<'hp' | 'HP' | 'DAMAGE_REDUCTION' | 'CUR_EXP' | 'MAX_EXP' | 'LEVEL', number>> & {
    getShield(): number;
  };

const BAR_WIDTH = 94;
const HERO_COLOR = new Color(39, 172, 143);
const MONSTER_COLOR = new Color(214, 80, 79);

/**
 * All or nothing: one missing part gives null, so a single check in `showFigures` covers them all.
 */
function findParts(node: Node) {
  const [health, shield, level] = ['HP', 'Dun', 'Level'].map(name =>
    node.findDescendant(`ProgressBar${name}`)?.getComponent(ProgressBar),
  );
  const [healthText, levelText] = ['HP', 'Level'].map(name => node.findDescendant(`Label${name}`)?.getComponent(Label));
  const shieldMark = node.findDescendant('hudun');
  if (!health || !shield || !level || !healthText || !levelText || !shieldMark) return null;
  return { health, shield, level, healthText, levelText, shieldMark };
}

/** A fighter's life and shield on the map itself, and the level of one who gains experience. */
export class BloodBarActor extends OverheadActor<Measured> {
  protected readonly prefab = 'game/BloodBar';
  private parts: ReturnType<typeof findParts> = null;

  constructor(actor: Measured, offset: Point, parent: Node) {
    super('BloodBarActor', actor, offset, parent);
  }

  override update(dt: number): void {
    this.easeOpacity();
    this.showFigures();
    super.update(dt);
  }

  protected override bindParts(node: Node | null): void {
    this.parts = node && findParts(node);
    this.opacityScale = 0;
    const bar = this.parts?.health.barSprite;
    // Chosen once per binding, so a later change of MAX_EXP shows or hides the level but does not
    // recolour the bar.
    if (bar) bar.color = this.actor.MAX_EXP > 0 ? HERO_COLOR : MONSTER_COLOR;
  }

  private showFigures(): void {
    const { actor, parts } = this;
    if (!parts) return;

    const { health, shield, level, healthText, levelText, shieldMark } = parts;
    shieldMark.active = actor.DAMAGE_REDUCTION >= 1;
    health.progress = actor.hp / actor.HP;
    // Measured against full life, like the health. With 50 of 100 life and a shield of 30 it
    // starts at 94 × 0.5 = 47; with 90 life, at 94 × 0.7 = 65.8.
    shield.progress = actor.getShield() / actor.HP;
    // The shield goes on where the life ends, unless that would take it past the end of the bar.
    shield.node.x = BAR_WIDTH * Math.min(health.progress, 1 - shield.progress);
    // Rounded up, so that a fighter with 0.2 life left does not read as 0.
    healthText.string = CTools.formatSigal2Chinese(Math.ceil(actor.hp));

    const hasLevel = actor.MAX_EXP > 0;
    level.node.active = hasLevel;
    levelText.node.active = hasLevel;
    // MAX_EXP may be 0 here, which must not become a divisor.
    level.progress = hasLevel ? actor.CUR_EXP / actor.MAX_EXP : 0;
    levelText.string = `${actor.LEVEL}`;
  }
}
