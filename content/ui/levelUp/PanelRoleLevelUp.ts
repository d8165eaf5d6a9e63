/*
 * Lays out a dialog with the old and new level around an arrow, a row of cards to pick from, and
 * buttons that take everything. THREE drives both the cards and their entrance, and the transition
 * finds its targets by name.
 */
import { THREE } from '@/screens/numbered';
import { button } from '../kit/buttons';
import { frame, rays, ribbon } from '../kit/frames';
import { drift, glide, transition } from '../kit/motion';
import { customButton, dialog, image, loader, row, text } from '../kit/objects';
import { color, common, inked, outlined, prose } from '../kit/style';

/**
 * Place 1 lands at (1 - 2) * 206 = -206 from the middle, leaving 16 between cards 190 wide. The
 * inner button takes no touches, so a press on it counts for the card.
 */
const gainCard = (place: number) =>
  customButton(`CC_buttonAttri${place}`, { size: [190, 300], centerX: (place - 2) * 206, top: 196 }, [
    loader('icon', { at: [-4, -4], size: [198, 312] }),
    text(`CC_labelAttri${place}`, '', { ...outlined(27), centerX: 0, midY: 180, singleLine: true, maxWidth: 174 }),
    row('', { centerX: 0, midY: 215, gap: 8 }, [
      text('', '当前', prose(19, color.soft)),
      text(`CC_labelCurAttr${place}`, '', inked(22)),
    ]),
    button('', '选择', { centerX: 0, top: 238, size: [150, 46], touchable: false }),
  ]);

/**
 * These keys must match the names in gainCard; the last figure grows with the place, so the cards
 * don't move in step.
 */
const rising = THREE.map(place => [
  `CC_buttonAttri${place}`,
  glide({ dy: 24, alpha: 0 }, { dy: 0, alpha: 1 }, 0.16, 0.06 * place),
]);

const opening = transition('in', {
  CC_labelCurLevel: glide({ scale: 1.6, alpha: 0 }, { scale: 1, alpha: 1 }, 0.2, 0.1),
  ...Object.fromEntries(rising),
});

const takeAll = { color: 'gold', centerX: 0, top: 520, width: 360, fontSize: 33 } as const;

/**
 * The old level ends at 680 - 400 = 280 and the new one starts at 388, so longer numbers grow away
 * from the arrow.
 */
export default dialog({ size: [680, 636], transitions: [opening] }, [
  rays({ size: 620, centerX: 0, midY: 20, alpha: 0.3 }),
  frame(),
  ribbon('等级提升', { centerX: 0, top: -44, size: [270, 80] }),
  text('CC_labelLastLevel', '', { ...outlined(38, color.quiet), right: 400, midY: 103 }),
  image('', common('arrow-gold'), { width: 60, centerX: -4, midY: 103, motion: drift(6, 1) }),
  text('CC_labelCurLevel', '', { ...outlined(54, '#FFE05A'), left: 388, midY: 103 }),
  text('', '选一项，永久提升', { ...prose(22), bold: true, centerX: 0, midY: 161 }),
  THREE.map(gainCard),
  button('CC_buttonAllGet', '三项全拿', { ...takeAll, ad: true }),
  button('CC_buttonAllGetNormal', '三项全拿', takeAll),
]);
