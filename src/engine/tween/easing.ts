/*
 * Gives the easing curves of tween.js short names, which `Tween` looks up when a step is added. A
 * curve maps progress to progress: at 0.5, `quadIn` gives 0.25 and `quadOut` 0.75. The back and
 * elastic curves leave the range from 0 to 1 on their way.
 */
import { Easing } from '@tweenjs/tween.js';

export type EasingFunction = (progress: number) => number;

/**
 * `satisfies` checks the entries but keeps their literal keys, so `EasingName` follows this table
 * by itself.
 */
export const easing = {
  linear: Easing.Linear.None,
  sineIn: Easing.Sinusoidal.In,
  sineOut: Easing.Sinusoidal.Out,
  sineInOut: Easing.Sinusoidal.InOut,
  quadIn: Easing.Quadratic.In,
  quadOut: Easing.Quadratic.Out,
  quadInOut: Easing.Quadratic.InOut,
  cubicIn: Easing.Cubic.In,
  cubicOut: Easing.Cubic.Out,
  cubicInOut: Easing.Cubic.InOut,
  quartIn: Easing.Quartic.In,
  quartOut: Easing.Quartic.Out,
  quartInOut: Easing.Quartic.InOut,
  expoIn: Easing.Exponential.In,
  expoOut: Easing.Exponential.Out,
  expoInOut: Easing.Exponential.InOut,
  backIn: Easing.Back.In,
  backOut: Easing.Back.Out,
  backInOut: Easing.Back.InOut,
  elasticIn: Easing.Elastic.In,
  elasticOut: Easing.Elastic.Out,
  elasticInOut: Easing.Elastic.InOut,
  bounceIn: Easing.Bounce.In,
  bounceOut: Easing.Bounce.Out,
  bounceInOut: Easing.Bounce.InOut,
} satisfies Record<string, EasingFunction>;

export type EasingName = keyof typeof easing;
