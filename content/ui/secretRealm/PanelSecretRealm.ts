/*
 * Builds the entrance of a secret realm: a round gate with the realm's picture above a frame with
 * name, countdown and button. Four realm groups lie in the same place inside the gate, all hidden
 * at first, and the one to be seen has to be made visible by name. The gate springs open as a
 * whole, while the rays and points behind it keep their size.
 */
import { button } from '../kit/buttons';
import { closeHint, frame, rays, ribbon, spark } from '../kit/frames';
import { float, glide, loop, pulse, spin, sway, transition } from '../kit/motion';
import { type Child, dialog, FLAG, graph, group, image, text } from '../kit/objects';
import { color, inked, outlined, prose } from '../kit/style';

const art = (name: string) => `ui://secretRealm/${name}`;

/** The ring's middle, from which the pictures in it are placed. */
const RING = { centerX: 0, midY: 240 };

/**
 * The group has no size and sits at the ring's middle, so children count from there. `life` lies
 * between the picture and the title ribbon, `front` lies over the ribbon.
 */
const country = (name: string, picture: string, title: string, life: Child[], front: Child[] = []) =>
  group(name, { ...RING, size: 0, visible: false }, [
    image('', art(picture), { at: [-240, -300] }),
    life,
    ribbon(title, { size: [300, 80], center: [0, 216] }),
    front,
  ]);

/**
 * Up 16 in 0.18 s and down again by 0.36 s. The last key repeats the resting height, which makes
 * the pause until 1.1 s before the next hop.
 */
const hop = loop([...glide({ dy: 0 }, { dy: -16 }, 0.18), [0.36, { dy: 0 }, 'quadIn'], [1.1, { dy: 0 }]]);
/**
 * The coin appears, falls 200 while it turns and bounces at 0.9 s. The second alpha of 1, at 1.6
 * s, keeps it solid on the heap; without it the fade to 0 would already begin at 0.2 s.
 */
const dropOnHeap = loop([
  [0, { dy: 0, alpha: 0, rotation: 0 }],
  [0.2, { alpha: 1 }],
  [0.9, { dy: 200, rotation: 200 }, 'bounceOut'],
  [1.6, { alpha: 1 }],
  [2, { alpha: 0 }],
]);

/**
 * The names are what a realm is shown by. The stones have their pivot at the foot, so they sway
 * like something standing, and the second spark runs 0.6 out of step with the first.
 */
const countries = [
  country('CC_bgRune', 'realm-rune', '符石秘境', [
    image('', art('stones'), { at: [-60, -304], pivot: [0.5, 1], motion: sway(3, 2.4) }),
  ]),
  country('CC_bgRelic', 'realm-relic', '试炼之塔', [image('', art('doorkeeper'), { at: [-10, 24], motion: hop })]),
  country(
    'CC_bgMaterial',
    'realm-material',
    '材料秘境',
    [image('', 'art/items/item-coin', { center: [150, -140], width: 72, motion: dropOnHeap })],
    [
      group('', { size: 188, center: [238, 140], rotation: 9, motion: pulse(1.05) }, [
        image('', art('burst')),
        text('CC_labelMaterialRatio', '', { ...outlined(28, color.goldText), centerX: 0, centerY: 0 }),
      ]),
    ],
  ),
  country('CC_bgPet', 'realm-pet', '宠物秘境', [
    spark({ center: [-110, -70], size: 30, motion: float(10) }),
    spark({ center: [20, -150], size: 28 }, 0.6),
  ]),
];

/**
 * The target name must match the group `gate` below. With backOut the scale passes 1 briefly
 * before it settles.
 */
const ringOpens = transition('in', { gate: glide({ scale: 0.6 }, { scale: 1 }, 0.3, 0, 'backOut') });

/**
 * The gate is 480 high with its pivot in the middle, at 240, which is also the ring's midY, so it
 * grows from the ring's own centre. It comes after the frame because the ribbon reaches down to
 * 496 and the frame begins at 490.
 */
export default dialog({ size: [568, 920], controllers: { bClosingSoon: FLAG }, transitions: [ringOpens] }, [
  rays({ ...RING, size: 940, color: '#DCCBFF', alpha: 0.2 }),
  image('', art('points'), { ...RING, motion: spin(10) }),
  frame({ left: 0, right: 0, top: 490, height: 350 }),
  group('gate', { size: [568, 480], pivot: 0.5 }, [image('', art('ring'), { ...RING, touchable: true }), countries]),
  image('', art('name-plate'), { center: [192, 582] }),
  text('CC_labelStageName', '', { ...outlined(27), center: [192, 582], singleLine: true, maxWidth: 280 }),
  graph('', { at: [354, 550], size: [172, 64], radius: 12, color: '#F0DDB4' }),
  image('', art('hourglass'), { center: [388, 582] }),
  text('CC_labelCountdown', '', {
    ...inked(34),
    center: [464, 582],
    pages: { bClosingSoon: { true: { color: color.accent } } },
  }),
  button('CC_buttonEnter', '进入秘境', { color: 'gold', size: [360, 84], fontSize: 38, centerX: 0, top: 648 }),
  text('', '消灭每一波敌人，带走全部掉落', { ...prose(20, color.soft), centerX: 0, midY: 772 }),
  closeHint({ centerX: 0, top: 855 }),
]);
