/*
 * Builds the dialog of one rune stone: the stone on its altar, a card for each skill, a ledger of
 * what the next level changes, and the button that pays for that level. The controller `bMaxLevel`
 * switches the whole dialog to a shorter form without next values, price or button. `AttributeNum`
 * and `SkillNum` say how many ledger lines show, and the transition `levelUp` celebrates a new
 * level.
 */
import { button } from '../kit/buttons';
import { card, dialogFrame, lacquerBox, plaque } from '../kit/frames';
import { float, glide, type Key, sway, transition } from '../kit/motion';
import { column, dialog, FLAG, graph, group, image, loader, richText, row, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { withShortForm } from '../kit/shortForm';
import { color, common, outlined, qualityInk } from '../kit/style';
import { cellFrame } from '../kit/widgets';
import { GAIN, LINES, words } from '../mainPlayer/sheet';

const SIZE: [number, number] = [640, 772];
/**
 * Zero is put in front so that a count is also its own index here. The `slice` in `changes` relies
 * on that.
 */
const COUNTS = [0, ...LINES];
const UNTIL_MAX = { bMaxLevel: false };

const picture = (name: string) => `ui://mainRuneStone/${name}`;

const stone = group('', { at: [40, 54], size: [560, 196] }, [
  image('', picture('altar'), { fill: true, outset: 4 }),
  group('stone', { at: [48, 22], size: 120, motion: float(4, 2) }, [
    cellFrame('CC_loaderRuneQuality', { size: 120 }),
    loader('CC_loaderRuneStone', { fill: -8 }),
    graph('flash', { fill: true, radius: 16, color: '#FFFFFF', alpha: 0 }),
  ]),
  loader('CC_loaderQuality', { size: [136, 40], center: [108, 154] }),
  text('CC_labelName', '', { ...outlined(38), left: 222, midY: 48 }),
  text('CC_labelLevel', '', { ...outlined(34, '#FFE05A'), center: [494, 48] }),
  richText('CC_loaderDesc', '', { ...words(21, color.cream), at: [222, 84], width: 300 }),
]);

/**
 * `marks` counts from 1, so the cards start at 40, 232 and 424. Each is 176 wide, which leaves
 * gaps of 16.
 */
const skills = LINES.map(marks =>
  group('', { at: [marks * 192 - 152, 266], size: [176, 158] }, [
    card(),
    loader(`CC_loaderSkill${marks}`, { size: 104, centerX: 0, midY: 62 }),
    text(`CC_labelLevelSkill${marks}`, '', { ...outlined(23), center: [132, 98] }),
    image('', picture(`chain-${marks}`), { centerX: 0, midY: 132 }),
  ]),
);

/** Up to three lines of "now, arrow, next"; the controller `count` tells how many there are. */
function changes(count: string, names: [now: string, arrow: string, next: string], options: Options) {
  const [now, arrow, next] = names;
  return column(
    '',
    { centerX: 0, pivot: 0.5, pages: { [count]: { 2: { scale: 0.9 }, 3: { scale: 0.64 } } }, ...options },
    LINES.map(line =>
      group('', { size: [560, 39], show: { [count]: COUNTS.slice(line) } }, [
        text(`CC_${now}${line}`, '', {
          ...outlined(26),
          midX: 170,
          centerY: 0,
          pages: { bMaxLevel: { true: { dx: 110 } } },
        }),
        image(`CC_${arrow}${line}`, common('arrow-gold'), { width: 32, midX: 346, centerY: 0, show: UNTIL_MAX }),
        text(`CC_${next}${line}`, '', { ...outlined(28), ...GAIN, midX: 450, centerY: 0, show: UNTIL_MAX }),
      ]),
    ),
  );
}

/**
 * Two halves of 82 with a rule between them: attributes centred at 41, skills at 123. At the top
 * level the lower half hides and the box shrinks to the upper one. With a `SkillNum` of 0 no skill
 * line shows, and a sentence takes their place.
 */
const ledger = group('', { at: [40, 440], size: [560, 164], pages: { bMaxLevel: { true: { height: 82 } } } }, [
  lacquerBox(),
  changes('AttributeNum', ['labelAttriOrg', 'arrow', 'labelAttriDesc'], { midY: 41 }),
  group('', { show: UNTIL_MAX }, [
    graph('', { left: 24, right: 24, midY: 82, height: 3, color: color.lacquerLight }),
    changes('SkillNum', ['labelSkillOrg', 'arrowSkill', 'labelSkillDesc'], { midY: 123 }),
    text('', '这一级招式不变', { ...words(21, '#A9ACDC'), centerX: 0, midY: 123, show: { SkillNum: 0 } }),
  ]),
]);

const levelUp = group('', { at: [40, 632], size: [560, 84], show: UNTIL_MAX }, [
  card({ size: [232, 84] }),
  loader('CC_loaderMaterialIcon', { size: 68, center: [42, 40] }),
  row('', { midX: 150, midY: 40 }, [
    text('CC_labelMaterialHave', '', {
      ...outlined(28),
      ...GAIN,
      singleLine: true,
      maxWidth: 84,
      pages: { bMaterialEnough: { false: qualityInk.red } },
    }),
    text('CC_labelMaterialNeed', '', outlined(24)),
  ]),
  button('CC_buttonLevelUp', '升级', {
    color: 'gold',
    colors: { bMaterialEnough: { false: 'grey' } },
    left: 248,
    size: [312, 84],
    fontSize: 38,
  }),
]);

/**
 * The delay shifts all three keys: jump(0.1) starts at 0.1, peaks at 0.18 and settles at 0.4.
 */
const jump = (delay: number): Key[] => [
  [delay, { scale: 1 }],
  [delay + 0.08, { scale: 1.25 }],
  [delay + 0.3, { scale: 1 }, 'backOut'],
];

/**
 * The paws' centres are 84 apart. Moving each 22 inwards leaves 40, less than their size of 47, so
 * they meet before falling back at 0.3.
 */
const clap = (dx: number): Key[] => [
  ...glide({ dx: 0, dy: 0 }, { dx, dy: -16 }, 0.12),
  [0.3, { dx: 0, dy: 0 }, 'quadIn'],
];

/**
 * The keys are names of elements elsewhere in this dialog, and renaming one there means renaming
 * it here. The flash rests at alpha 0 and returns to it, so nothing stays over the stone
 * afterwards.
 */
const rejoicing = transition('levelUp', {
  flash: glide({ alpha: 0.9 }, { alpha: 0 }, 0.35),
  CC_labelLevel: jump(0),
  CC_labelAttriOrg1: jump(0.05),
  CC_labelAttriDesc1: jump(0.1),
  leftPaw: clap(22),
  rightPaw: clap(-22),
});

const controllers = { SkillNum: COUNTS, AttributeNum: COUNTS, bMaterialEnough: FLAG, bMaxLevel: FLAG };

/**
 * The rabbit comes before the frame and the paws after it, so it seems to hold on to the top edge.
 * The short height of 660 works because `levelUp`, which reaches down to 716, is hidden by then;
 * the shrunken ledger ends at 522 and the badge sits below it, from 546 to 610.
 */
export default dialog({ size: SIZE, opaque: false, controllers, transitions: [rejoicing] }, [
  withShortForm({ flag: 'bMaxLevel', size: SIZE, shortHeight: 660 }, [
    image('', picture('rabbit'), { width: 175, at: [16, -205], pivot: [0.43, 0.9], motion: sway(2, 3) }),
    dialogFrame('符石详情', { titleWidth: 250 }),
    image('leftPaw', picture('rabbit-paw'), { size: 47, center: [51, 4] }),
    image('rightPaw', picture('rabbit-paw'), { size: 47, center: [135, 4] }),
    stone,
    skills,
    ledger,
    levelUp,
    group('', { size: [240, 64], centerX: 0, top: 546, show: { bMaxLevel: true } }, [
      plaque({ width: 240, height: 64 }),
      text('', '已满级', { ...outlined(32, color.goldText), centerX: 0, centerY: 0 }),
    ]),
  ]),
]);
