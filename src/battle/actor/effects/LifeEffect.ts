/*
 * Runs a timed effect from placement to removal. It starts invisible, appears once its content is
 * installed, and from then on each update counts its life down, moves it to its point or followed
 * actor and passes on the controller's time scale. When life reaches zero it is destroyed, at once
 * or after a fade. The parameter record is shared with the creator, so changes on either side are
 * seen by the other.
 */
import { ACTOR_CATEGORY, ACTOR_SCALE, ACTOR_TYPE, LIFE_EFFECT_MODE } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import { Vec3 } from '@/engine/math/Vec3';
import type { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { Tween, tween } from '@/engine/tween/Tween';
import { Actor } from '../Actor';
import { ActorResNode } from '../ActorResNode';
import type { EffectParam } from './EffectParam';

const ENDLESS = -1;
const FADE_SECONDS = 0.5;

/** Shows an effect prefab at a point or on another actor, and removes itself when its life or that actor is gone. */
export class LifeEffect extends Actor {
  /** Set by `setParam`, before `init`. */
  declare param: EffectParam;
  /** The players in the installed content. Particles and clips are skeletons to the engine. */
  private skeletons: readonly Skeleton[] = [];
  /**
   * Life stays at zero during the fade, so every further update asks for it again; this flag keeps
   * a second tween from starting.
   */
  private isFadingOut = false;

  constructor(name: string, id: string, parent: Node) {
    super(name, ACTOR_CATEGORY.EFFECT, id, parent);
  }

  setParam(param: EffectParam): void {
    this.param = param;
    this.category = param.category ?? this.category;
    // Written into the caller's own record, so the creator can go on to move the effect through
    // it.
    param.offsetPos ??= new Vec3();
  }

  loadBaseData(): void {
    this.type = ACTOR_TYPE.DYNAMIC;
    // Stays hidden until the content is installed and startOver sets the opacity.
    this.opacity = 0;
    this.takePlace();
  }

  createAITree(): void {}

  loadRes(): void {
    this.actorResData = prefabResData(this.name, this.param.prefab);
    const node = new ActorResNode(this, this.parent);
    this.bindContent(node);
    this.setResNode(node);
  }

  override update(dt: number): void {
    // Life doesn't run down while there is no render node, so slow loading costs the effect none
    // of its time.
    if (this.resNode?.renderNode) this.age(dt);
    this.takePlace();
    for (const skeleton of this.skeletons) skeleton.timeScale = this.controller.timeScale;
  }

  /**
   * Without a band of its own, an effect is tied to the followed actor: at zIndex 40 it sorts at
   * 39 for FOLLOW_ACTOR_BACK and at 41 for other following modes.
   */
  override tryUpdateZIndex(): void {
    const { category, mode } = this.param;
    const hasOwnBand = category === 'EFFECT' || category === 'EFFECT_BACK' || category === 'EFFECT_BACK_ADD';
    const { followed } = this;
    if (hasOwnBand || !followed) super.tryUpdateZIndex();
    else this.zIndex = followed.zIndex + (mode === LIFE_EFFECT_MODE.FOLLOW_ACTOR_BACK ? -1 : 1);
  }

  override destory(): void {
    // Stops a running fade, whose final call would otherwise destroy the effect a second time.
    Tween.stopAllByTarget(this);
    super.destory();
  }

  protected bindContent(node: ActorResNode): void {
    node.registerInstallEndCallback(() => this.startOver(node));
    node.registerUninstallEndCallback(() => {
      this.skeletons = [];
    });
  }

  private get followed(): Actor | undefined {
    return this.param.mode === LIFE_EFFECT_MODE.FIX_POS ? undefined : this.param.followActor;
  }

  private startOver(node: Node): void {
    this.skeletons = node.getComponentsInChildren(Skeleton);
    for (const skeleton of this.skeletons) {
      // Setting the same animation again makes it play from its beginning after each installation.
      if (skeleton.animation) skeleton.setAnimation(skeleton.animation, skeleton.loop);
    }
    this.opacity = this.param.bFadeIn ? 0 : 255;
    if (this.param.bFadeIn) tween<Actor>(this).to(FADE_SECONDS, { opacity: 255 }).start();
  }

  private age(dt: number): void {
    const { param } = this;
    if (param.life === undefined || param.life === ENDLESS) return;

    // A followed actor that is no longer valid ends the life at once. Otherwise it is clamped: 0.3
    // seconds left and a step of 0.5 give 0, never a negative number that could be taken for
    // endless.
    param.life = this.followed?.bCallerValid === false ? 0 : Math.max(param.life - dt, 0);
    if (param.life > 0) return;

    if (param.bFadeOut) this.fadeOut();
    else this.destory();
  }

  private fadeOut(): void {
    if (this.isFadingOut) return;

    this.isFadingOut = true;
    // Fades opacityScale rather than opacity, so it doesn't compete with a fade-in that is still
    // running.
    tween<Actor>(this)
      .to(FADE_SECONDS, { opacityScale: 0 })
      .call(() => this.destory())
      .start();
  }

  private takePlace(): void {
    const { followed } = this;
    const { pos = Vec3.ZERO, offsetPos = Vec3.ZERO, sokectNode } = this.param;
    const { x, y } = followed?.position ?? pos;
    if (followed) this.aside.set(followed.aside);
    if (followed && sokectNode) {
      // The socket's x is multiplied by the actor's forward, so it changes sides when the actor
      // turns; offsetPos below is added as it is.
      this.setPosition(x + sokectNode.x * ACTOR_SCALE * followed.forward, y + sokectNode.y * ACTOR_SCALE);
      this.angle = sokectNode.angle;
    } else {
      this.setPosition(x + offsetPos.x, y + offsetPos.y);
    }
  }
}
