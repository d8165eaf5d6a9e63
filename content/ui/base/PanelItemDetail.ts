/*
 * Shows one item in a dialog: its portrait above the frame, name, quality, description, where to
 * get it, and one button. Code sets the controller "quality", which recolours the rays and the
 * portrait's backdrop together, and bHaveAccess, which decides whether the stock line about
 * sources appears.
 */
import { button } from '../kit/buttons';
import { card, frame, rays } from '../kit/frames';
import { dialog, FLAG, group, loader, richText, text } from '../kit/objects';
import { color, inked, outlined, prose } from '../kit/style';
import { portrait, QUALITY_PAGES, qualityTint } from './cells';

const line = (fontSize: number, fill?: string) => ({ ...prose(fontSize, fill), bold: true });

/**
 * Height follows both texts: a longer CC_labelDesc pushes the card down, and a longer
 * CC_labelAccess stretches the card. The button hangs from the bottom, so it moves with them.
 * CC_labelAccess has no page rule and starts at the same left edge, 146, as the stock line, so it
 * has to be empty while bHaveAccess is false.
 */
export default dialog(
  {
    size: [576, 490],
    heightWith: ['CC_labelDesc', 'CC_labelAccess'],
    controllers: { quality: QUALITY_PAGES, bHaveAccess: FLAG },
  },
  [
    rays({ size: 380, centerX: 0, midY: 0, pages: qualityTint }),
    frame(),
    portrait(136, { centerX: 0, top: -74 }),
    text('CC_labelName', '', { ...outlined(38), centerX: 0, midY: 98 }),
    loader('CC_loaderQuality', { size: [136, 40], centerX: 0, midY: 148 }),
    richText('CC_labelDesc', '', {
      ...line(22),
      centerX: 0,
      top: 182,
      size: [488, 66],
      minHeight: 66,
      autoSize: 'height',
      align: 'center',
    }),
    group('', { at: [44, 264], size: [488, 72], below: 'CC_labelDesc', heightWith: 'CC_labelAccess' }, [
      card(),
      text('', '获取途径', { ...inked(22), left: 22, midY: 34 }),
      text('', '闯荡江湖，自有机缘', { ...line(20, color.soft), left: 146, midY: 34, show: { bHaveAccess: false } }),
      // Its text ends with an empty line, which serves as the margin below.
      text('CC_labelAccess', '', {
        ...line(20, color.soft),
        at: [146, 20],
        size: [326, 58],
        minHeight: 58,
        autoSize: 'height',
        verticalAlign: 'top',
      }),
    ]),
    button('CC_buttonMerge', '确定', { color: 'gold', centerX: 0, bottom: 46 }),
  ],
);
