/*
 * Turns a fighter's hit points, shield and skill charge into bar lengths on a scale of 100.
 * Binding picks the look for a hero, a boss or another monster and clears what the last owner left
 * behind; each refresh then recomputes all lengths from the fighter. Two things carry over between
 * refreshes: the draining rest of a blow and the hero's cached rage skill. Sidestep feeds the
 * placement in ActorBar, so that monsters' bars slide away from the hero's.
 */
import type { FightActor } from '@/battle/fight/FightActor';
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import { Role } from '@/battle/fight/roles/Role';
import { SkillBase } from '@/battle/fight/skills/SkillBase';
import { ACTOR_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { FINAL_SKILL_ID } from '@/config/markTypes';
import { clamp } from '@/engine/math/scalar';
import { formatSigal2Chinese } from '@/foundation/helpers/text';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiMovieClip } from '@/toolkit/components/UiMovieClip';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { ActorBar } from './ActorBar';
import { NumberLabel } from './NumberLabel';

const TRACK_LENGTH = 114;
/** What a blow took stays in the bar for a moment, and drains by this many percent a second. */
const DRAIN_SPEED = 60;
/** The middle of the hero's bar above his feet, and the room that a monster's bar needs beside it. */
const HERO_BAR_HEIGHT = 150;
const BARS_WIDTH = 98;

/** A fighter's hit points and shield, and a hero's way to his final skill. */
export class CustomBloodBar extends defineView(ActorBar<FightActor>, 'ui://game/CustomBloodBar', () => ({
  CC_bShowBuff: Controller,
  CC_bShowPower: Controller,
  CC_bRaging: Controller,
  CC_controllerCategory: Controller,
  CC_bossBar: UiGroup,
  CC_shield: UiMovieClip,
  cc_labelHp: UiText,
  cc_progressBarLost: GProgressBar,
  cc_progressBarGreen: GProgressBar,
  cc_progressBarRed: GProgressBar,
  cc_progressBarBossHp: GProgressBar,
  cc_progressBarDun: GProgressBar,
  cc_progressBarPower: GProgressBar,
})) {
  private readonly hpLabel = new NumberLabel(formatSigal2Chinese);
  /** The hero's final skill, for as long as he rages. */
  private rage: SkillBase | undefined;

  /**
   * A dead fighter gives up his bar even while his resNode is still there.
   */
  override isInUse(): boolean {
    return super.isInUse() && !this.actor?.bDead;
  }

  protected override bind(actor: FightActor): void {
    const bHero = actor.category === ACTOR_CATEGORY.ROLE;
    const bBoss = actor instanceof MonsterBase && actor.config?.category === ACTOR_CATEGORY.BOSS;
    this.bShowBuff.selectedPage = !bHero;
    this.bShowPower.selectedPage = bHero;
    this.controllerCategory.selectedPage = bHero ? 'role' : bBoss ? 'boss' : 'monster';
    // A monster gets its bar only once it is wounded, so starting at 100 lets that first loss
    // drain visibly. A hero starts at 0, and the first refresh lifts the value to his present
    // life.
    this.progressBarLost.value = bHero ? 0 : 100;
    this.rage = undefined;
  }

  protected override isShownFor(actor: FightActor): boolean {
    // A monster that is healed to full hides its bar but keeps it.
    return actor.category === ACTOR_CATEGORY.ROLE ? actor.active : actor.hp < actor.HP;
  }

  protected override refresh(actor: FightActor, dt: number): void {
    const { hp, HP } = actor;
    const life = hp / HP;
    const shield = Math.min(actor.getShield() / HP, 1);
    // Alpha hides the bar without stopping the refreshes, as visibility would, so the drain goes
    // on underneath.
    this.alpha = actor.bShowBloodBar && !actor.bDead ? 1 : 0;
    this.shield.visible = actor.DAMAGE_REDUCTION >= 1;
    this.progressBarGreen.value = 100 * life;
    this.progressBarRed.value = 100 * life;
    this.progressBarBossHp.value = 100 * life;
    // From 100 down to a life of 50 percent, a step of 0.1 seconds takes 6 and leaves 94. Healing
    // lifts the value at once, since it never lies below life.
    this.progressBarLost.value = Math.max(100 * life, this.progressBarLost.value - DRAIN_SPEED * dt);
    this.progressBarDun.value = 100 * shield;
    // The shield begins where life ends, but is pulled left when it would pass the end of the
    // track. With life 0.8 and shield 0.5 it starts at 0.5, which is 57 along the 114.
    this.progressBarDun.x = this.progressBarRed.x + TRACK_LENGTH * Math.min(life, 1 - shield);
    this.hpLabel.show(this.labelHp, hp);
    if (actor instanceof Role) this.refreshPower(actor);
  }

  /** A monster's bar gives way to the hero's, which would cover it. */
  protected override sidestep(actor: FightActor): number {
    const hero = actor.controller.role;
    if (!hero || !(actor instanceof MonsterBase) || actor.config?.category === ACTOR_CATEGORY.BOSS) return 0;

    const away = actor.x + actor.aside.x - hero.x;
    const above = actor.y + actor.aside.y + actor.bloodHeight - hero.y - HERO_BAR_HEIGHT;
    // The push is full within 20 units of height, fades out at 30, and shrinks with sideways
    // distance. At 60 to the side and 10 above, the overlap is 98 - 60 = 38, which moves the bar
    // to exactly 98 away.
    const overlap = clamp((30 - Math.abs(above)) / 10, 0, 1) * Math.max(0, BARS_WIDTH - Math.abs(away));
    // Scaling by the side keeps the bar from jumping as a monster crosses the hero: at 0 the push
    // is 0, and it reaches full strength at 50.
    return overlap * clamp(away / 50, -1, 1);
  }

  private refreshPower(hero: Role): void {
    const { markSystem } = hero;
    // The skill is looked up once for each rage and forgotten when the rage ends. If the lookup
    // finds nothing, it is tried again at the next refresh, and the bar shows the ordinary charge
    // meanwhile.
    this.rage = hero.isInSoulAttach() ? (this.rage ?? finalSkillOf(hero)) : undefined;
    this.bRaging.selectedIndex = this.rage ? 1 : 0;
    if (this.rage) {
      // While he rages the bar runs down with the time left; the fallback of 1 avoids dividing by
      // a zero duration.
      this.progressBarPower.value = (100 * this.rage.effRestTime) / (this.rage.effDuration || 1);
    } else if (markSystem) {
      this.progressBarPower.value = (100 * markSystem.getFinalSkillPower()) / markSystem.getFinalSkillNeedPower();
    }
  }
}

function finalSkillOf(hero: Role): SkillBase | undefined {
  const row = db.get_from_skill_db(FINAL_SKILL_ID, 1);
  const entry = row && hero.getEntryObj(row.entryId);
  return entry instanceof SkillBase ? entry : undefined;
}
