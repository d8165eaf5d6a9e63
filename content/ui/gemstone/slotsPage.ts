/*
 * Builds the inlay page, with the turtle and his nine slots above the frame and, inside it, either
 * the nine bonuses or the list of stones. CC_controllerMainState swaps the two. While the list is
 * open, the turtle looks down at it and the scene around him becomes a button.
 */
import { closeButton } from '../kit/buttons';
import { card } from '../kit/frames';
import { entrance, glide } from '../kit/motion';
import { customButton, graph, group, image, text } from '../kit/objects';
import { color, inked } from '../kit/style';
import { words } from '../mainPlayer/sheet';
import { bloom, lilyPad, noStones, picture, scene, stoneList } from './pond';
import { turtle } from './turtle';

/**
 * Shared by the list, the button behind the turtle and his lowered eyes, which keeps the three in
 * step.
 */
const LISTING = { CC_controllerMainState: 'gemstone' };

/**
 * The cells fill three rows of three: index 5 stands at 436, 118, and the last ends at 640, 334,
 * which leaves the same margin of 4 as at the start. The notice comes after the cells because it
 * has to cover them.
 */
const bonuses = group('', { size: [644, 338], centerX: 0, centerY: 16, show: { CC_controllerMainState: 'info' } }, [
  Array.from({ length: 9 }, (_, index) =>
    group('', { at: [4 + (index % 3) * 216, 4 + Math.floor(index / 3) * 114], size: [204, 102] }, [
      card(),
      text(`CC_attributeName${index + 1}`, '', { ...words(), centerX: 0, midY: 32 }),
      text(`CC_attributeValue${index + 1}`, '', { ...inked(30), centerX: 0, midY: 66 }),
    ]),
  ),
  group('CC_nodeNoAddAttr', {}, [
    graph('', { fill: true, radius: 12, color: '#F9ECD0' }),
    image('', picture('hole-outline'), { width: 135, centerX: 0, midY: 128 }),
    text('', '龟背上还没有宝石', { ...inked(26), centerX: 0, midY: 226 }),
    text('', '点一点空的宝石槽，镶上第一颗', { ...words(20, color.soft), centerX: 0, midY: 264 }),
  ]),
]);

export const slotsScenery = [
  lilyPad(10, 30, 70, -10),
  lilyPad(712, 60, 58, 170),
  bloom(700, 24, 0.62),
  lilyPad(30, 640, 60, -60),
  lilyPad(700, 650, 54, 110),
  image('', picture('wake'), { at: [-20, 16] }),
];

/**
 * The empty button comes before the turtle, so the slots lie over it and still take their own
 * taps. It reaches 120 past both sides and 200 above the scene, for screens larger than that.
 */
export const slotsPage = [
  bonuses,
  group('', { show: LISTING, motion: entrance(glide({ dy: 24, alpha: 0 }, { dy: 0, alpha: 1 }, 0.15)) }, [
    noStones('CC_nodeNoGemstone', '还没有这种宝石，去宝箱里找找'),
    stoneList('CC_listGemstone', 64),
  ]),
  scene([
    customButton('CC_buttonCloseList2', { fill: [-120, -200, -120, 0], show: LISTING }, []),
    turtle('CC_slot', 'ui://gemstone/CustomGemstoneSlot', LISTING),
  ]),
  closeButton('CC_buttonCloseList', { center: [680, 8] }),
];
