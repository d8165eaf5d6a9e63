import { drift, entrance, float, glide, pulse, sway } from '../kit/motion';
import { graph, group, image, panel, progressBar, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';

const picture = (name: string) => `ui://load/${name}`;

const cloud = (x: number, top: number, width: number, offset: number) =>
  image('', picture('cloud'), { centerX: x, top, width, alpha: 0.9, motion: drift(48, 16, offset) });

/** 960 wide, so that wider screens show more of it. It hangs on the lower edge, and the sky grows above. */
const landscape = group('', { size: [960, 1280], centerX: 0, bottom: 0 }, [
  image('', picture('peaks'), { at: [0, 460] }),
  image('', picture('lion'), { at: [406, 392], pivot: [0.5, 1], motion: pulse(1.01, 4) }),
  image('', picture('meadows'), { at: [0, 640] }),
  graph('', { left: 0, right: 0, top: 1279, height: 200, color: '#1F4C5C' }),
  image('', picture('scarf'), { at: [166, 621], width: 433, pivot: [0.39, 0.53], motion: sway(6, 1.6) }),
  image('', picture('hero'), { at: [166, 621], width: 433 }),
  image('', picture('spirit'), { at: [507, 852], width: 116, motion: float(10, 2) }),
]);

/** Runs on the end of the fill. */
const whelp = group('', { size: [90, 104], left: 493, top: -98, after: 'bar' }, [
  image('', picture('whelp'), { width: 90, motion: float(6, 0.3) }),
]);

/** With pictures of its own, so that the first screen doesn't wait for the page of shared ones. */
const bar = progressBar('cc_progressBar', { size: [544, 30], centerX: 0, bottom: 126, value: 0 }, [
  image('', picture('bar-track'), { fill: true, outset: 4.6 }),
  image('bar', picture('bar-strip-power'), { at: [3.5, 3.5], size: [537, 23] }),
  image('', picture('bar-ring'), { fill: true, outset: 4.6 }),
  whelp,
]);

// The pages of "title" are the names under which the channels publish the game.
const GAME_NAMES = ['维斯寇拉', 'Vesqora'];

export default panel({ controllers: { title: ['无', ...GAME_NAMES] } }, [
  graph('', { left: 0, right: 0, top: -200, height: 201, color: '#4FAEDB' }),
  image('', picture('sky'), { fill: [0, 0, 0, 380] }),
  image('', picture('sun'), { centerX: 0, midY: 300 }),
  cloud(-320, 122, 230, 0),
  cloud(290, 74, 220, 5),
  cloud(-330, 416, 250, 9),
  cloud(340, 454, 260, 2),
  landscape,
  image('', picture('title'), {
    centerX: 0,
    top: 82,
    show: { title: GAME_NAMES },
    motion: entrance(glide({ dy: -120, alpha: 0 }, { dy: 0, alpha: 1 }, 0.3, 0, 'backOut')),
  }),
  bar,
  text('cc_labelProgress', '', { ...outlined(20), size: [400, 30], centerX: 0, bottom: 126 }),
  text('CC_labelAuthor', '', {
    ...prose(18, color.quiet),
    size: [680, 92],
    centerX: 0,
    bottom: 20,
    verticalAlign: 'top',
  }),
  image('CC_buttonAge', picture('age'), { right: 12, top: 12, visible: false }),
]);
