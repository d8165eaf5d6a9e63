/*
 * Builds a dialog about one skill: its picture on a medal, its name, a chain image and its
 * description, with a block below about the next level. That block hides while CC_bMaxLevelCtrl is
 * true. The dialog's height follows the column `texts`, so a long description stretches it.
 */
import { button } from '../kit/buttons';
import { card, frame } from '../kit/frames';
import { glide, sway, transition } from '../kit/motion';
import { column, dialog, FLAG, graph, group, image, loader, richText, text } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';
import { words } from '../mainPlayer/sheet';

/** This rabbit is the other one's blue twin. */
const FUR = '#C8D0FF';

const picture = (name: string) => `ui://mainRuneStone/${name}`;

const sign = group('sign', { size: 160, centerX: 0, midY: -4 }, [
  image('', picture('medal'), { at: [-4, -4] }),
  loader('CC_loaderSkill', { size: 146, centerX: 0, centerY: 0 }),
  [-1, 1].map(side =>
    image('', picture('rabbit-paw'), { centerX: side * 76, centerY: 0, rotation: side * 50, color: FUR }),
  ),
]);

const nextLevel = group('', { size: [488, 106], show: { CC_bMaxLevelCtrl: false } }, [
  card(),
  image('', common('padlock'), { width: 43, center: [40, 48] }),
  text('CC_labelUnlockLevel', '', { ...inked(22), left: 74, midY: 34 }),
  richText('CC_labelNewDesc', '', { ...words(21, color.soft), left: 74, midY: 70 }),
]);

/**
 * `skillIdx` counts from 0: page 0 keeps chain-1, page 1 swaps in chain-2 and page 2 chain-3.
 */
const controllers = { skillIdx: [0, 1, 2], CC_bMaxLevelCtrl: FLAG };
/**
 * The key `sign` must match the name of the group above, so that medal, skill picture and paws
 * rise together from 20 below their place.
 */
const lift = transition('in', { sign: glide({ dy: 20 }, { dy: 0 }, 0.25, 0.05, 'backOut') });

/**
 * The backdrop and the rabbit come before the frame, which therefore covers their lower ends. The
 * column's height of 190 is 66 for the shortest description, a gap of 18 and 106 for the next
 * level.
 */
export default dialog({ size: [576, 520], heightWith: 'texts', controllers, transitions: [lift] }, [
  graph('', { size: [132, 100], centerX: 0, top: -80, color: '#8F98D2', lineSize: 3, lineColor: color.ink }),
  image('', picture('rabbit'), {
    width: 210,
    centerX: 10,
    top: -330,
    color: FUR,
    pivot: [0.43, 0.9],
    motion: sway(2, 3),
  }),
  frame(),
  sign,
  text('CC_labelName', '', { ...outlined(38), centerX: 0, midY: 118 }),
  image('', picture('chain-1'), {
    width: 114,
    centerX: 0,
    midY: 166,
    pages: { skillIdx: { 1: { icon: picture('chain-2') }, 2: { icon: picture('chain-3') } } },
  }),
  column('texts', { at: [44, 196], size: [488, 190], gap: 18 }, [
    richText('CC_loaderDesc', '', { ...words(22), width: 488, minHeight: 66, align: 'center' }),
    nextLevel,
  ]),
  button('CC_buttonOk', '确定', { color: 'gold', centerX: 0, bottom: 40, fontSize: 32 }),
]);
