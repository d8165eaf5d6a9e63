// Looks that several of the pet layouts share.
import type { Pair } from '@/toolkit/packageData';
import { card } from '../kit/frames';
import { entrance, popIn } from '../kit/motion';
import { type Child, component, graph, group, image, instance, richText, row, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, outlined, prose } from '../kit/style';

export const picture = (name: string) => `ui://pet/${name}`;

/** 1, 2, … up to `count`. */
export const upTo = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

const STARS = upTo(8);
export const SLOTS = upTo(8);
export const WHEEL_SIZE = 444;

/** As many stars as the page of its controller says, centred. `motion` is that of each star. */
export const stars = (size: number, step: number, options: Options, motion?: Options['motion']) =>
  group('CC_nodeStars', { size, controllers: { controllerStar: STARS }, ...options }, [
    row(
      '',
      { centerX: 0, centerY: 0, gap: step - size },
      STARS.map(star => image('', picture('star'), { size, motion, show: { controllerStar: STARS.slice(star - 1) } })),
    ),
  ]);

/** A card that turns golden, with a ring round it, on the pages of `chosen`. */
export const choiceCard = (chosen: Options['show'], ringName = ''): Child => [
  card(),
  graph('', { fill: -7, radius: 20, color: color.gold, show: chosen }),
  card({ fill: true, chosen: true, show: chosen }, ringName),
];

/** The eight skill slots, four in a row. Code reads their middles. */
export const skillSlots = (size: number, placeAt: (column: number, line: number) => Options) =>
  SLOTS.map((slot, index) =>
    instance(`CC_petSkill${slot}`, picture('CustomPetNormalSkill'), {
      size,
      anchor: true,
      ...placeAt(index % 4, Math.floor(index / 4)),
    }),
  );

/** The bubble that explains a skill. Code places the point of its tail, and it grows upwards with its text. */
export function skillTip(width: number, tailX: number, extras: Child[] = []) {
  const pivot: Pair = [tailX / width, 1];
  const motion = entrance(popIn(0, 0.8, 0.12));
  const options = { size: [width, 120], pivot, anchor: true, visible: false, motion } satisfies Options;
  return component('CC_nodeSkillTip', { ...options, heightWith: 'CC_labelSkillDesc' }, [
    image('', picture('tip'), { fill: [0, 0, 0, 20], outset: [3, 3, 3, 9] }),
    image('', picture('tip-tail'), { midX: tailX, bottom: -4 }),
    text('CC_labelSkillName', '', { ...outlined(27, color.goldText), left: 22, midY: 34 }),
    richText('CC_labelSkillDesc', '', {
      ...prose(20, color.cream),
      at: [24, 56],
      size: [width - 48, 24],
      autoSize: 'height',
      singleLine: false,
    }),
    extras,
  ]);
}
