/*
 * Lays out the role dialog: one frame, three tabs and three pages, of which CC_controllerPage
 * shows one at a time. A tab sets that controller to its page name, and `page` ties each page's
 * visibility to the same name. The head with fight power and level and the foot with the id and
 * copy button lie outside the pages, so they stay through a change of tab. Both come after the
 * pages in the list of children and are drawn over them.
 */
import { turtle } from '../gemstone/turtle';
import { button, tab } from '../kit/buttons';
import { card, closeHint, plaque, tabbedFrame } from '../kit/frames';
import { entrance, glide, popIn } from '../kit/motion';
import { type Child, component, dialog, graph, group, image, instance, loader, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';
import { relicWheel } from '../remains/wheel';

/**
 * Each row gives the ending of the tab button's name, its title and its page name. The page names
 * become the controller's pages, so the third column must match the names passed to `page` below.
 * A row's position places its tab, at 28, 160 and 292 from the left.
 */
const TABS = [
  ['Base', '角色', 'base'],
  ['Relic', '遗物', 'relic'],
  ['Gemstone', '宝石', 'gemstone'],
];

const picture = (name: string) => `ui://playerInfo/${name}`;

/** The paper between the tabs and the foot, 642 by 842. */
const page = (name: string, children: Child[]) =>
  component('', { fill: [19, 63, 19, 101], clip: true, show: { CC_controllerPage: name } }, children);

/**
 * The boxes share top and height, so a caller gives only left edge and width. The two on the role
 * page span 17 to 243 and 257 to 625, which leaves 17 free at either side of the 642 wide page.
 */
const box = (title: string, left: number, width: number, children: Child[]) =>
  group('', { at: [left, 591], size: [width, 216] }, [
    card(),
    text('', title, { ...prose(20), bold: true, left: 18, midY: 26 }),
    children,
  ]);

/**
 * Equipment slots 1 to 4 run down the left side and 5 to 8 down the right, with tops at 117, 229,
 * 341 and 453. The rune stones stand at -114, 0 and 114 from their box's middle.
 */
const rolePage = page('base', [
  image('', 'ui://mainPlayer/watermark', { centerX: 0, bottom: 0 }),
  image('', picture('scroll'), {
    centerX: 0,
    top: 79,
    pivot: [0.5, 0.07],
    motion: entrance(glide({ scaleY: 0.1 }, { scaleY: 1 }, 0.2)),
  }),
  // The figures' feet are half their holder's height below its middle.
  group('', { size: [240, 300], center: [311, 357], motion: entrance(popIn(0.15)) }, [
    component('CC_nodeSpine', { fill: true, scale: 1.2, touchable: false }),
  ]),
  [0, 1, 2, 3].map(line => [
    instance(`CC_nodePart${line + 1}`, 'ui://mainPlayer/CustomWearEquipment', { left: 17, top: 117 + line * 112 }),
    instance(`CC_nodePart${line + 5}`, 'ui://mainPlayer/CustomWearEquipment', { right: 17, top: 117 + line * 112 }),
  ]),
  box('宠物', 17, 226, [
    graph('', { shape: 'ellipse', size: [148, 26], center: [113, 188], color: color.ink, alpha: 0.2 }),
    loader('CC_loderPet', { size: 120, center: [113, 112], pivot: 0.5, scale: 1.3 }),
  ]),
  box(
    '符石',
    257,
    368,
    [1, 2, 3].map(cell =>
      instance(`CC_nodeRuneStone${cell}`, 'ui://base/CustomRuneStone', { centerX: (cell - 2) * 114, top: 76 }),
    ),
  ),
]);

const relicPage = page('relic', [
  image('', picture('dusk')),
  relicWheel('CC_nodeRemain', { centerX: 0, midY: 395 }),
  plaque({ width: 610, height: 92, centerX: 0, bottom: 24 }),
  text('CC_labelDesc', '', { ...prose(22, color.cream), bold: true, size: [550, 72], centerX: 0, bottom: 34 }),
]);

/**
 * The turtle's group is wider than the page, 720 against 642, and is scaled to 0.86, which makes
 * it about 619 wide. Its pivot lies on the upper edge, so top: 104 still holds after scaling.
 */
const gemstonePage = page('gemstone', [
  image('', 'ui://gemstone/pond', { centerX: 0, top: 0 }),
  image('', 'ui://gemstone/pad', { width: 140, center: [24, 110] }),
  image('', 'ui://gemstone/pad', { width: 170, center: [30, 700] }),
  image('', 'ui://gemstone/pad', { width: 160, center: [612, 740], flip: 'x' }),
  image('', 'ui://gemstone/bloom', { width: 110, center: [600, 706] }),
  group('', { size: [720, 780], centerX: 0, top: 104, pivot: [0.5, 0], scale: 0.86 }, [
    image('', 'ui://gemstone/wake', { at: [-20, 16] }),
    turtle('CC_slot', 'ui://playerInfo/CustomGemstoneBase'),
  ]),
]);

const head = group('', { size: [432, 60], centerX: 0, top: 78 }, [
  plaque({ left: 0, right: 0, height: 60 }),
  text('', '战力', { ...outlined(27, color.goldText), right: 254, centerY: 0 }),
  text('CC_labelFightPower', '', { ...outlined(36), left: 204, centerY: 0, singleLine: true, maxWidth: 204 }),
  image('', picture('level'), { center: [8, 29] }),
  text('CC_labelLevel', '', { ...outlined(29), center: [8, 29], singleLine: true, maxWidth: 50 }),
]);

/**
 * Its height of 82 and bottom of 19 add up to the 101 that `page` keeps free below, so change them
 * together. The ink line straddles the seam and reaches 2 into the page.
 */
const foot = group('', { left: 19, right: 19, bottom: 19, height: 82 }, [
  image('', 'art/common/foot', { fill: true, color: '#F0D49C' }),
  graph('', { left: -2, right: -2, top: -2, height: 4, color: color.ink }),
  text('CC_labelUuid', '', { ...prose(23), bold: true, left: 24, centerY: 0, singleLine: true, maxWidth: 450 }),
  button('CC_buttonCopy', '复制', { color: 'blue', size: [122, 50], right: 22, top: 17, fontSize: 26 }),
]);

export default dialog({ size: [680, 1006], controllers: { CC_controllerPage: TABS.map(([, , name]) => name) } }, [
  tabbedFrame(),
  rolePage,
  relicPage,
  gemstonePage,
  TABS.map(([member, title, name], index) =>
    tab(`CC_buttonMenu${member}`, title, { at: [28 + 132 * index, 16], chosen: ['CC_controllerPage', name] }),
  ),
  head,
  foot,
  closeHint(),
]);
