import { screen } from '@/engine/screen';
import { isMap } from '@/foundation/helpers/data';
import type { Command, Feature, Fields } from '@/host/Host';
import { SLOT_SIZES } from '../../content/ui/kit/slots';

/** Turns a command's place into fractions of the canvas, from its upper left corner. */
type Corner = (place: Fields) => [left: number, top: number];

const fromTop: Corner = ({ left, top }) => [Number(left), Number(top)];
const fromBottom: Corner = ({ x, y }) => [Number(x), 1 - Number(y)];
const inPixels: Corner = ({ left, top }) => [
  Number(left) / screen.frameSize.width,
  Number(top) / screen.frameSize.height,
];

const drawBox =
  (moduleId: keyof typeof SLOT_SIZES, cornerOf: Corner): Command =>
  ({ style, layout }) => {
    const place = style ?? layout;
    const canvas = document.querySelector('canvas')?.getBoundingClientRect();
    if (!isMap(place) || !canvas) return;
    const [left, top] = cornerOf(place);
    const size = (SLOT_SIZES[moduleId][0] / screen.visibleSize.width) * canvas.width;
    const box = Object.assign(document.createElement('div'), { textContent: moduleId });
    box.style.cssText = `position: fixed; left: ${canvas.left + left * canvas.width}px;
      top: ${canvas.top + top * canvas.height}px; width: ${size}px; height: ${size}px;
      overflow-wrap: anywhere; background: #fffd; outline: 3px dashed #e0e`;
    document.body.append(box);
  };

/** Draws a box over the page wherever the game asks for an overlay, so that a picture shows what a host would cover. */
export const sampleOverlays = (): Feature => ({
  commands: {
    '/c/showChannelMoreGame': drawBox('channel_more_game_single', fromTop),
    '/c/wxShowGameClubButton': drawBox('game_club', fromTop),
    '/c/openRecommendation': drawBox('recommendation', inPixels),
    '/c/openGridAd': drawBox('grid_ad', fromBottom),
    '/c/openAdv': drawBox('style_ad', fromBottom),
  },
});
