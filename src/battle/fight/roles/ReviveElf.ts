import { Actor } from '@/battle/actor/Actor';
import { ActorResNode } from '@/battle/actor/ActorResNode';
import { FadeOutAction } from '@/battle/actor/actions/FadeOutAction';
import { ACTOR_CATEGORY, ACTOR_TYPE } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import type { Node } from '@/engine/Node';
import { mgrSound } from '@/foundation/mgrSound';
import { act, always, during, everyTick, selector, sequence } from '../branches';
import { playEffect } from '../effects';
import { glide } from '../glide';
import type { Role } from './Role';

export interface ReviveParams {
  /** The share of his hit points with which the hero comes back. */
  rebirthHpRatio: number;
  /** The seconds of rage that follow. */
  rageTime: number;
}

enum ElfState {
  /** Spent, or not yet shown. */
  st_die = 0,
  st_show = 1,
  st_follow = 3,
  st_revive = 5,
}

const BEHIND_HERO = 45;
const FOLLOW_HEIGHT = 95;
const REVIVE_HEIGHT = 200;
const ARRIVED_WITHIN = 5;
/** The share of an animation that it does not wait for. */
const LEFT_AT_END = 0.05;
const FADE_SECONDS = 1;

/** The spirit that floats behind the hero and raises him once for each time it is shown. */
export class ReviveElf extends Actor {
  private curElfState = ElfState.st_die;
  private showAnimDuration = 0;
  private showAnimLeftTime = 0;

  constructor(
    readonly actor: Role,
    parent: Node,
    readonly params: ReviveParams,
  ) {
    super(actor.name, ACTOR_CATEGORY.NONE, '0', parent, 0);
  }

  isCanRivive(): boolean {
    return this.curElfState !== ElfState.st_die;
  }

  isInFollow(): boolean {
    return this.curElfState === ElfState.st_follow;
  }

  /** One that is there stays as it is: starting anew would keep the dead hero waiting. */
  showElf(): void {
    if (this.isCanRivive()) return;

    this.curElfState = ElfState.st_show;
    this.opacity = 255;
    this.position = this.actor.position;
    // It may have been left far behind, where the culling no longer looks.
    this.quadTreeNode?.reInsert(this);
  }

  override loadBaseData(): void {
    this.type = ACTOR_TYPE.DYNAMIC;
    this.category = ACTOR_CATEGORY.EFFECT;
  }

  override loadRes(): void {
    this.actorResData = prefabResData(this.name, 'game/effect/ReviveElf');
    const node = new ActorResNode(this, this.parent);
    this.setSkeletonUrl(node, node.name, null, null, false, false);
    this.setResNode(node);
  }

  override createAITree(): void {
    const hero = this.actor;
    const isAbove = () => Math.hypot(hero.x - this.x, hero.y + REVIVE_HEIGHT - this.y) <= ARRIVED_WITHIN;
    this.root = selector('root', 0, always, [
      selector('revive', 100, () => this.curElfState === ElfState.st_revive, [
        sequence('toRivive', 100, () => !isAbove(), [everyTick(dt => glide(this, hero.x, hero.y + REVIVE_HEIGHT, dt))]),
        sequence('riviving', 100, isAbove, [
          act(() => this.playTimed('skill3_3')),
          during(dt => this.countDown(dt)),
          act(() => this.revive()),
        ]),
      ]),
      sequence('show', 100, () => this.curElfState === ElfState.st_show, [
        act(() => this.appear()),
        during(dt => {
          this.follow(dt);
          return this.countDown(dt);
        }),
        act(() => {
          this.setAnimation('move', true);
          this.curElfState = ElfState.st_follow;
        }),
      ]),
      sequence('follow_4', 100, () => this.isInFollow(), [everyTick(dt => this.follow(dt))]),
      // A spirit that can still be seen would promise another life.
      sequence('spent', 0, () => !this.isCanRivive() && this.opacity > 0, [new FadeOutAction(this, FADE_SECONDS)]),
    ]);
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.actor.bCallerValid) {
      this.destory();
      return;
    }
    this.scaleX = this.actor.forward;
    this.tryTriggerRivive();
  }

  private tryTriggerRivive(): void {
    const hero = this.actor;
    const bLiesDead = hero.bDeadAnimEnd && hero.bDead && !hero.bRebirthing;
    if (bLiesDead && this.isCanRivive()) this.curElfState = ElfState.st_revive;
  }

  private get behindHeroX(): number {
    return this.actor.x - BEHIND_HERO * this.actor.forward;
  }

  private appear(): void {
    this.setPosition(this.behindHeroX, this.actor.y);
    this.playTimed('come');
  }

  private follow(dt: number): void {
    glide(this, this.behindHeroX, this.actor.y + FOLLOW_HEIGHT, dt);
  }

  private revive(): void {
    const hero = this.actor;
    const { rebirthHpRatio, rageTime } = this.params;
    playEffect(hero, 'game/effect/ReviveElf2', 'fuhuo', { lift: 70, speed: hero.ATTACK_SPEED });
    mgrSound.playSound('revive');
    hero.setRebirthHpRatio(rebirthHpRatio);
    hero.registerRebirthFunc(() => hero.addExtraSoulAttachTime(rageTime));
    hero.bRebirthing = true;
    this.curElfState = ElfState.st_die;
  }

  private playTimed(animation: string): void {
    // An actor answers real seconds.
    this.showAnimDuration = this.setAnimation(animation, true, 1, false) * this.controller.timeScale;
    this.showAnimLeftTime = this.showAnimDuration;
  }

  private countDown(dt: number): boolean {
    this.showAnimLeftTime -= dt;
    return this.showAnimLeftTime > this.showAnimDuration * LEFT_AT_END;
  }
}
