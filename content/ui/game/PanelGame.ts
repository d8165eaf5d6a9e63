/*
 * Puts together the battle screen, from the empty map root up to the curtain that opens it. Blood
 * bars, hurt values and skill names each get an empty layer, in that order, so names float over
 * numbers and numbers over bars, and all of them stay below the safe area with its buttons. The
 * two controllers declared here also govern the imported heading and controls, which refer to them
 * by name. Transitions find their targets by name too, among them the imported "heading".
 */
import { entrance, fadeIn, fadeOut, glide, pulse, spin, swing, transition } from '../kit/motion';
import { component, effect, graph, group, image, instance, loader, panel, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, common, outlined } from '../kit/style';
import { controls } from './controls';
import { heading, inMode } from './heading';

/**
 * The same as a slot's width, so that the five tap areas meet without overlapping: 5 * 132 = 660
 * of the 720.
 */
const SLOT_GAP = 132;
/** From the bottom to the middle of the slots. */
const SLOT_LINE = 86;

/** Its origin is the middle of the screen, so that what floats in it moves with the map when the window changes. */
const layer = (name: string) => component(name, { size: 0, centerX: 0, centerY: 0, opaque: false, touchable: false });

/**
 * Slot 1 lies at -2 * 132 = -264, slot 3 in the middle and slot 5 at 264. Taking 75, half the
 * height, from SLOT_LINE puts the middle of the slot on that line.
 */
const slots = [1, 2, 3, 4, 5].map(slot =>
  instance(`CC_mark${slot}`, 'ui://game/CustomMark', {
    size: [132, 150],
    centerX: (slot - 3) * SLOT_GAP,
    bottom: SLOT_LINE - 75,
    anchor: true,
  }),
);

/**
 * A link lies halfway between two neighbours: link 1 at -1.5 * 132 = -198, between the slots at
 * -264 and -132. Here 16 is half the link's height.
 */
const links = [1, 2, 3, 4].map(link =>
  loader(`cc_loadEffLink${link}`, {
    size: [30, 32],
    fit: 'stretch',
    centerX: (link - 2.5) * SLOT_GAP,
    bottom: SLOT_LINE - 16,
    visible: false,
    motion: swing({ scaleY: 1 }, { scaleY: 0.8 }, 0.6),
  }),
);

/**
 * The rays come first and so turn behind the picture. The group waits unseen in the corner, and
 * has to be placed as well as shown.
 */
const rune = (name: string, kind: string, tint: string) =>
  group(name, { at: [0, 0], size: 96, anchor: true, visible: false }, [
    image('', common('rays'), { size: 260, centerX: 0, centerY: 0, color: tint, motion: spin(240) }),
    image('', `ui://gameEff/rune-${kind}`, { width: 96, centerX: 0, centerY: 0 }),
    effect('', 'effects/find', 'trail', { at: [76, 20], scale: 1.6 }),
  ]);

/** A slanted band across the screen, for a full combo. */
const banner = (kind: string) =>
  group(kind, { size: [1100, 124], centerX: 0, midY: 310, rotation: -5, visible: false }, [
    image(`${kind}Band`, `ui://gameEff/band-${kind}`, { size: [1100, 76], centerX: 0, centerY: 0 }),
    image(`${kind}Word`, `ui://gameEff/word-${kind}`, { centerX: 0, centerY: 0 }),
  ]);

/**
 * Plays a banner built above, whose three parts it finds by `kind`, so both must be given the same
 * word. The band sweeps in by 0.12 s and the word lands on it by 0.27 s. Both start to leave at
 * 0.97 s, and the band, the slower one, is flat at 1.12 s, when the whole group is hidden. A
 * longer exit needs a later last key, or it is cut off.
 */
const showBanner = (name: string, kind: string) =>
  transition(name, {
    [kind]: [
      [0, { visible: true }],
      [1.12, { visible: false }],
    ],
    [`${kind}Band`]: [...glide({ dx: -1100 }, { dx: 0 }, 0.12), ...glide({ scaleY: 1 }, { scaleY: 0 }, 0.15, 0.97)],
    [`${kind}Word`]: [...glide({ scale: 1.4, alpha: 0 }, { scale: 1, alpha: 1 }, 0.15, 0.12), ...fadeOut(0.97, 0.12)],
  });

/**
 * CC_gearAnim plays by itself: the curtain fades within 0.35 s and is then hidden, while the
 * heading drops in between 0.15 s and 0.55 s. The curtain must stay last in the list to cover
 * everything else.
 */
export default panel(
  {
    controllers: {
      CC_controllerGameMode: ['MAIN', 'TRAINING', 'PVP', 'SECRET_REALM'],
      CC_controllerAuto: ['ad', 'close', 'open'],
    },
    transitions: [
      showBanner('CC_effAttackWord', 'attack'),
      showBanner('CC_effDefenceWord', 'defence'),
      transition(
        'CC_gearAnim',
        {
          curtain: [[0, { visible: true }], ...fadeOut(0, 0.35), [0.35, { visible: false }]],
          heading: glide({ dy: -120 }, { dy: 0 }, 0.4, 0.15, 'backOut'),
        },
        { autoPlay: true },
      ),
    ],
  },
  [
    component('CC_nodePanelRoot', { fill: true, pivot: 0.5 }),
    graph('', { left: 0, right: 0, top: 0, height: 310, color: '#FFF3C48C', fadesTo: 'bottom' }),
    graph('', { left: 0, right: 0, bottom: 0, height: 390, color: '#1C2A6380', fadesTo: 'top' }),
    layer('CC_nodeBloodBarRoot'),
    layer('CC_nodeHurtValueRoot'),
    layer('CC_nodeSkillNameRoot'),
    text('CC_labelSelectPathTip', '', {
      ...outlined(28),
      centerX: 0,
      centerY: 94,
      visible: false,
      motion: pulse(1.05, 1),
    }),
    group('cc_safeArea', { at: [0, 0], size: [720, 1280] }, [
      heading,
      image('CC_bossComing', 'ui://gameEff/boss-coming', {
        centerX: 0,
        midY: 300,
        visible: false,
        motion: entrance(fadeIn()),
        ...inMode('SECRET_REALM'),
      }),
      banner('attack'),
      banner('defence'),
      instance('cc_training', 'ui://game/CustomTrain', {
        left: 0,
        right: 0,
        top: 0,
        height: 660,
        ...inMode('TRAINING'),
      }),
      image('cc_bgBottom', 'ui://game/mark-bar', {
        left: 0,
        right: 0,
        bottom: 0,
        height: 194,
        outset: [0, 0, 0, 120],
        touchable: true,
      }),
      controls,
      group('', inMode('MAIN', 'SECRET_REALM'), [channelSlot('video_recorder', { right: 14, top: 12 })]),
      slots,
      links,
      rune('cc_rune1', 'attack', '#FFC2A0'),
      rune('cc_rune2', 'defence', '#C6EBFF'),
      rune('cc_rune3', 'recovery', '#D9FFB8'),
    ]),
    graph('curtain', { fill: true, color: color.dim, visible: false }),
  ],
);
