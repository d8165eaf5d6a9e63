import type { ACTOR_CATEGORY, LIFE_EFFECT_MODE } from '@/config/Const';
import type { Node } from '@/engine/Node';
import type { Actor } from '../Actor';
import type { Point } from '../Point';

/** Describes a timed effect. The record stays live: the effect reads it on every update, and counts `life` down in it. */
export interface EffectParam {
  prefab: string;
  mode: LIFE_EFFECT_MODE;
  /** The battle seconds that are left; -1 or none is endless. */
  life?: number;
  /** Where an effect stands that follows nobody. */
  pos?: Point;
  followActor?: Actor;
  offsetPos?: Point;
  /** A socket of the followed actor's skeleton. It takes the place of `offsetPos`. */
  sokectNode?: Node | null;
  /** One of the effect bands makes the effect sort by its own position, whatever its mode. */
  category?: ACTOR_CATEGORY;
  bFadeIn?: boolean;
  bFadeOut?: boolean;
}
