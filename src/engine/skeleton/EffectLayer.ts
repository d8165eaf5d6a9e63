/*
 * Draws one layer of an effect at a given moment, as a swarm of grains, a curved ribbon or a
 * single picture. The JSON is turned into curves once; `paint` then checks the layer's span, sets
 * the tint and hands over to one of the three. Nothing is carried from frame to frame: places,
 * sizes and turns are worked out anew from the moment and its seed. The buffers and the matrix at
 * the top are shared by all layers and overwritten with each use.
 */
import type { Painter } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { scramble } from '../math/random';
import { lerp, toDegrees, toRadians } from '../math/scalar';
import type { SpriteFrame } from '../resources/SpriteFrame';
import { ColorCurve, Curve, jumpAt, type Key } from './Curve';
import { type Animated, type BurstJson, type EffectJson, LAYER_DEFAULTS, type LayerJson, type Range } from './formats';
import { type Pivot, placePicture } from './placePicture';

export interface EffectPicture extends Pivot {
  /**
   * A null frame draws nothing.
   */
  frames: (SpriteFrame | null)[];
}

/** Where one play of an effect stands. */
export interface Moment {
  /** Within the effect; jumps back in a loop. */
  time: number;
  /** Since the play began. */
  age: number;
  loops: boolean;
  /**
   * The same seed gives the same random choices in every frame of a play.
   */
  seed: number;
}

const RIBBON_POINTS = 29;
/**
 * Two triangles for each of the 28 pieces between neighbouring points. Piece 0 uses corners 0 to
 * 3, piece 1 corners 2 to 5, so neighbours share an edge.
 */
const RIBBON_INDICES = Array.from({ length: RIBBON_POINTS - 1 }, (_, piece) =>
  [0, 1, 2, 1, 3, 2].map(corner => piece * 2 + corner),
).flat();
/** Steps of this size round a circle stay evenly spread, however many are taken. */
const GOLDEN_STEP = 0.618034;

/**
 * Four numbers for each point along the ribbon: x and y of one edge, then of the other.
 */
const positions = new Float32Array(RIBBON_POINTS * 4);
const spots = new Float32Array(RIBBON_POINTS * 4);
const placement = new Matrix();

/**
 * A plain value becomes a single key, which holds at any time. Keys that name no arrival get
 * `out`, so `Curve` doesn't work out a speed for them.
 */
function keysOf<Value extends number | string>(value: Animated<Value>): Key<Value>[] {
  return Array.isArray(value) ? value.map(([time, at, arrival = 'out']) => [time, at, arrival]) : [[0, value]];
}

const within = (range: Range, part: number) => (typeof range === 'number' ? range : lerp(range[0], range[1], part));

/** The `draw`th random number of a seed. Any moment can be drawn again, since nothing is stored. */
const chance = (seed: number, draw: number) => scramble(Math.imul(seed, 16) + draw);

function curvesOf(json: LayerJson) {
  // The layer's own value comes first, then `both`, then the default: `scaleX` wins over `scale`.
  const curve = (name: keyof typeof LAYER_DEFAULTS, both?: Animated<number>) =>
    new Curve(keysOf(json[name] ?? both ?? LAYER_DEFAULTS[name]));
  return {
    x: curve('x'),
    y: curve('y'),
    alpha: curve('alpha'),
    rotate: curve('rotate'),
    scaleX: curve('scaleX', json.scale),
    scaleY: curve('scaleY', json.scale),
    angle: curve('angle'),
    radius: curve('radius'),
    flat: curve('flat'),
    from: curve('from'),
    to: curve('to'),
    width: curve('width'),
    rise: curve('rise'),
    tint: new ColorCurve(keysOf(json.tint ?? '#ffffff')),
    frame: keysOf(json.frame ?? 0),
  };
}

/** One layer of an effect. It holds nothing of any one play, so all plays share it. */
export class EffectLayer {
  readonly behind: boolean;
  private readonly start: number;
  private readonly end: number;
  private readonly curves: ReturnType<typeof curvesOf>;

  constructor(
    private readonly json: LayerJson,
    private readonly picture: EffectPicture,
    private readonly effect: EffectJson,
    private readonly index: number,
  ) {
    this.behind = json.behind ?? false;
    this.start = json.at ?? 0;
    // Without `for` the layer has no end. With `at` 0.5 and `for` 2 it shows from 0.5 up to, but
    // not including, 2.5.
    this.end = this.start + (json.for ?? Infinity);
    this.curves = curvesOf(json);
  }

  paint(painter: Painter, moment: Moment): void {
    if (moment.time < this.start || moment.time >= this.end) return;
    const time = moment.time - this.start;
    const alpha = this.curves.alpha.at(time);
    if (alpha <= 0) return;
    painter.setTint(this.curves.tint.at(time), alpha);
    // Keeps the layers of a play apart as long as there are no more than 64 of them.
    const seed = moment.seed * 64 + this.index;
    if (this.json.burst) this.paintBurst(painter, this.json.burst, time, moment, seed);
    else if (this.json.to !== undefined) this.paintRibbon(painter, time);
    else this.paintPicture(painter, time, seed);
  }

  /**
   * A positive `half` hides where the sine is negative, a negative one the opposite side. Without
   * it the product is 0 and nothing is hidden.
   */
  private isHiddenAt(sin: number): boolean {
    return sin * (this.json.half ?? 0) < 0;
  }

  private paintPicture(painter: Painter, time: number, seed: number): void {
    const { curves, json } = this;
    const angle = toRadians(curves.angle.at(time));
    if (this.isHiddenAt(Math.sin(angle))) return;
    // Without an `angle` the radius doesn't count, and the picture sits at `x` and `y`.
    const radius = json.angle === undefined ? 0 : curves.radius.at(time);
    const x = curves.x.at(time) + Math.cos(angle) * radius;
    const y = curves.y.at(time) + Math.sin(angle) * radius * curves.flat.at(time);
    const degrees = curves.rotate.at(time) + (chance(seed, 0) - 0.5) * (json.turn ?? 0);
    placement.compose(x, y, degrees, curves.scaleX.at(time), curves.scaleY.at(time));
    // A frame number past the end shows the last frame.
    this.stamp(painter, Math.min(Math.floor(jumpAt(curves.frame, time)), this.picture.frames.length - 1));
  }

  private paintRibbon(painter: Painter, time: number): void {
    const { curves, json } = this;
    const [frame] = this.picture.frames;
    const from = curves.from.at(time);
    const to = curves.to.at(time);
    const fullWidth = curves.width.at(time);
    if (!frame || from === to || fullWidth <= 0) return;
    const radius = curves.radius.at(time);
    const flat = curves.flat.at(time);
    const rise = curves.rise.at(time);
    const { a, b, c, d, tx, ty } = placement.compose(
      curves.x.at(time),
      curves.y.at(time),
      curves.rotate.at(time),
      curves.scaleX.at(time),
      curves.scaleY.at(time),
    );

    for (let point = 0; point < RIBBON_POINTS; point++) {
      const along = point / (RIBBON_POINTS - 1);
      const angle = toRadians(lerp(from, to, along));
      const cos = Math.cos(angle);
      const sin = Math.sin(angle);
      // Hidden points are drawn with no width instead of being left out, so the fixed list of
      // corners still fits.
      const width = this.isHiddenAt(sin) ? 0 : fullWidth;
      for (let inner = 0; inner < 2; inner++) {
        // With radius 100 and width 20 the edges lie at 100 and 80. With `up` both lie at 100, and
        // the width goes up and down instead, 10 each way.
        const reach = json.up ? radius : radius - width * inner;
        const x = cos * reach;
        const y = sin * reach * flat - rise * along + (json.up ? width * (inner - 0.5) : 0);
        const index = point * 4 + inner * 2;
        positions[index] = a * x + c * y + tx;
        positions[index + 1] = -(b * x + d * y + ty);
        spots[index] = along * frame.width;
        spots[index + 1] = inner * frame.height;
      }
    }
    painter.triangles(frame, positions, spots, RIBBON_INDICES);
  }

  private paintBurst(painter: Painter, burst: BurstJson, time: number, moment: Moment, seed: number): void {
    const { count, over = 0 } = burst;
    const lap = this.effect.time - (this.effect.loop ?? 0);
    // A stream runs on across the end of a loop; a burst within the repeated part bursts again.
    const streams = moment.loops && over > 0;
    // `time` jumps back in a loop, `age` doesn't. A burst that starts before the repeated part
    // goes by `age`, or the jump would show its grains again.
    const sinceStart = streams || this.start < (this.effect.loop ?? 0) ? moment.age - this.start : time;
    for (let grain = 0; grain < count; grain++) {
      const sinceBirth = sinceStart - (over * grain) / count;
      if (sinceBirth < 0) continue;
      // With a lap of 2, a grain first born 5.5 seconds ago is in round 2 and 1.5 seconds old. The
      // round goes into the seed, so each rebirth looks different.
      const round = streams ? Math.floor(sinceBirth / lap) : 0;
      const spread = grain * GOLDEN_STEP + chance(seed, 0);
      this.paintGrain(painter, burst, time, sinceBirth - round * lap, (seed * 61 + round) * 127 + grain, spread);
    }
  }

  /**
   * Each quality of a grain draws under its own number; sharing one would tie two qualities
   * together. Numbers must stay below 16, where those of the next seed begin.
   */
  private paintGrain(painter: Painter, burst: BurstJson, time: number, age: number, seed: number, spread: number) {
    const lived = age / within(burst.life ?? 1, chance(seed, 1));
    if (lived >= 1) return;
    const { curves } = this;
    const { drag = 4, fall = 0, flat = 1, grow = 1, play = 0, turn = 0, area, edge } = burst;
    // From -0.5 to 0.5, so a `way` of [90, 60] sends grains between 60 and 120 degrees.
    const share = ((spread + chance(seed, 2) * 0.3) % 1) - 0.5;
    const way = toRadians((burst.way?.[0] ?? 0) + share * (burst.way?.[1] ?? 360));
    const wayX = Math.cos(way);
    const wayY = Math.sin(way) * flat;
    const speed = within(burst.speed ?? 1, chance(seed, 3));
    const braking = Math.exp(-drag * age);
    // The distance under braking in closed form, so any age can be drawn without the steps before
    // it. With speed 200 and drag 4 a grain never gets beyond 50. No drag would divide by zero.
    const gone = drag > 0 ? (speed * (1 - braking)) / drag : speed * age;

    const birthAngle = edge ? way : (spread * 2 + chance(seed, 4) * 0.3) * 2 * Math.PI;
    // The root spreads births evenly over the area; without it they would crowd in the middle.
    const birthReach = edge ? 1 : Math.sqrt(chance(seed, 5));
    const x = Math.cos(birthAngle) * birthReach * (area?.[0] ?? 0) + wayX * gone;
    const y = Math.sin(birthAngle) * birthReach * (area?.[1] ?? 0) + wayY * gone + (fall * age * age) / 2;

    // Starts at 0.4, is full after 0.075 of the life and shrinks to nothing at its end. Halfway,
    // with `grow` 2, it is 0.875 * 1.5 = 1.3125.
    const swell = Math.min(1, 8 * lived + 0.4) * (1 - lived ** 3) * lerp(1, grow, lived);
    const size = within(burst.size ?? 1, chance(seed, 6)) * swell;
    // With `aim` a grain points along its present velocity, and `rotate`, `turn` and `spin` are
    // ignored.
    const degrees = burst.aim
      ? toDegrees(Math.atan2(wayY * speed * braking + fall * age, wayX * speed * braking))
      : curves.rotate.at(time) + (chance(seed, 7) - 0.5) * turn + within(burst.spin ?? 0, chance(seed, 8)) * age;
    placement.compose(
      curves.x.at(time) + x,
      curves.y.at(time) + y,
      degrees,
      curves.scaleX.at(time) * size,
      curves.scaleY.at(time) * size,
    );
    const frameCount = this.picture.frames.length;
    // Starts at a random frame and wraps round. With `play` 0 a grain keeps that frame for life.
    this.stamp(painter, Math.floor((play * lived + chance(seed, 9)) * frameCount) % frameCount);
  }

  /**
   * Uses `placement` as it stands, so it must be composed just before.
   */
  private stamp(painter: Painter, frameIndex: number): void {
    const frame = this.picture.frames[frameIndex];
    if (frame) placePicture(painter, frame, placement, this.picture);
  }
}
