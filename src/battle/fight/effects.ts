// The ways in which fighters and skills put effects on the map.
import type { Actor } from '@/battle/actor/Actor';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import type { EffSpine } from '@/battle/actor/effects/EffSpine';
import { distance, type Point } from '@/battle/actor/Point';
import { ACTOR_CATEGORY, LIFE_EFFECT_MODE } from '@/config/Const';
import { Tools } from '@/foundation/Tools';
import type { FightActor } from './FightActor';
import type { Role } from './roles/Role';

/** The life of an effect or a buff that stays until it is ended. */
export const ENDLESS = -1;

export interface EffectLook {
  category?: ACTOR_CATEGORY;
  mode?: LIFE_EFFECT_MODE;
  /** How far above the fighter's feet it sits. */
  lift?: number;
  scale?: number;
  /** -1 mirrors it. */
  forward?: number;
  speed?: number;
}

/** Drawn just before the fighter, and still behind those who stand nearer. */
export const IN_FRONT: EffectLook = { category: ACTOR_CATEGORY.ROLE, mode: LIFE_EFFECT_MODE.FOLLOW_ACTOR };

/** Drawn just behind the fighter. */
export const BEHIND: EffectLook = { category: ACTOR_CATEGORY.ROLE, mode: LIFE_EFFECT_MODE.FOLLOW_ACTOR_BACK };

function followParam(fighter: FightActor, prefab: string, life: number, look: EffectLook) {
  return {
    prefab,
    life,
    category: look.category ?? ACTOR_CATEGORY.EFFECT,
    mode: look.mode ?? LIFE_EFFECT_MODE.FOLLOW_ACTOR,
    followActor: fighter,
    pos: { x: fighter.x + fighter.aside.x, y: fighter.y + fighter.aside.y },
    offsetPos: { x: 0, y: look.lift ?? 0 },
  };
}

function scaled<Effect extends Actor>(effect: Effect, { scale = 1, forward = 1 }: EffectLook): Effect {
  effect.setScale(scale * forward, scale);
  return effect;
}

/** Puts the layers that belong behind the figure there, for as long as the effect has borrowed its skeleton. */
function wrapAround(effect: EffSpine, fighter: FightActor): void {
  let borrowed = effect.skeleton;
  borrowed?.drawBehind(fighter.resNode);
  effect.resNode?.registerInstallEndCallback(() => {
    borrowed = effect.skeleton;
    borrowed?.drawBehind(fighter.resNode);
  });
  effect.resNode?.registerUninstallEndCallback(() => {
    borrowed?.drawBehind(null);
    borrowed = null;
  });
}

/** Shows a prefab that plays by itself. */
export function showEffect(fighter: FightActor, prefab: string, life: number, look: EffectLook = {}) {
  return scaled(fighter.controller.addEffect(followParam(fighter, prefab, life, look)), look);
}

/** Adds an effect whose animation the caller chooses. */
export function addEffectOn(fighter: FightActor, prefab: string, look: EffectLook = {}): EffSpine {
  const effect = fighter.controller.addSpineEff(followParam(fighter, prefab, ENDLESS, look));
  wrapAround(effect, fighter);
  return scaled(effect, look);
}

/** Plays an animation once and removes the effect. */
export function playEffect(fighter: FightActor, prefab: string, animation: string, look: EffectLook = {}): EffSpine {
  const effect = addEffectOn(fighter, prefab, look);
  effect.playAnim(animation, false, look.speed ?? 1, () => effect.destory());
  return effect;
}

const chestOf = ({ x, y, aside, chestHeight }: FightActor): Point => ({ x: x + aside.x, y: y + aside.y + chestHeight });

/** Stretches an effect that is drawn from left to right, `length` long, from one fighter's chest to another's. */
export function playBetween(
  from: FightActor,
  to: FightActor,
  length: number,
  prefab: string,
  animation: string,
  speed = 1,
) {
  const [start, end] = [chestOf(from), chestOf(to)];
  const look = { category: ACTOR_CATEGORY.MONSTER, mode: LIFE_EFFECT_MODE.FIX_POS, lift: from.chestHeight, speed };
  const effect = playEffect(from, prefab, animation, look);
  effect.scaleX = distance(start, end) / length;
  effect.angle = Tools.angle(start.x, start.y, end.x, end.y);
}

/** Repeats an animation until the caller destroys the effect. */
export function loopEffect(fighter: FightActor, prefab: string, animation: string, look: EffectLook = {}): EffSpine {
  const effect = addEffectOn(fighter, prefab, look);
  effect.playAnim(animation, true, look.speed ?? 1);
  return effect;
}

/** Describes a glow that moves and turns with one of the hero's sockets. */
export function onSocket(role: Role, socket: string, prefab: string, life: number): EffectParam {
  const param = followParam(role, prefab, life, { category: ACTOR_CATEGORY.EFFECT_BACK });
  return { ...param, sokectNode: role.getSocketNode(socket) };
}
