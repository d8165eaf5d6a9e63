/*
 * Shows the items just received in a list on a dark band that crosses the screen, with a chest,
 * rays and sparks behind it. The opening transition unfolds the band and brings in the light and
 * the title a moment later. The list is not part of the band's group, so it isn't stretched while
 * the band unfolds.
 */
import { closeHint, rays, ribbon, spark } from '../kit/frames';
import { fadeIn, glide, popIn, spin, transition } from '../kit/motion';
import { dialog, graph, group, image, list } from '../kit/objects';
import { color } from '../kit/style';

/**
 * Height of the band, which also places the lower gold line and the darker half.
 */
const BAND = 304;
/**
 * Centre x, centre y and size.
 */
const SPARKS = [
  [150, 110, 32],
  [220, 16, 20],
  [560, 80, 36],
  [508, -6, 20],
  [604, 210, 20],
  [112, 232, 22],
];

/**
 * Both strips are centred on `top`: for 304 the dark one runs from 298 to 310 and the gold one
 * from 301.5 to 306.5, which leaves a dark edge of 3.5 on either side.
 */
const goldLine = (top: number) => [
  graph('', { left: 0, right: 0, top: top - 6, height: 12, color: color.ink }),
  graph('', { left: 0, right: 0, top: top - 2.5, height: 5, color: color.gold }),
];

/**
 * The keys name groups of the dialog. The band's pivot of 0.5 makes it open from its middle line
 * to both sides.
 */
const opening = transition('in', {
  band: glide({ scaleY: 0 }, { scaleY: 1 }, 0.15),
  title: popIn(0.05),
  light: fadeIn(0.05),
});

// Only the list catches touches, so a tap anywhere else closes the dialog.
export default dialog({ size: [720, 840], transitions: [opening] }, [
  group('light', {}, [
    rays({ size: 780, center: [360, 210], color: color.goldText, alpha: 0.3 }),
    rays({ size: 540, center: [360, 210], color: color.goldText, alpha: 0.34, motion: spin(-14) }),
    SPARKS.map(([x, y, size], index) => spark({ center: [x, y], size, color: '#FFF0B0' }, index * 0.23)),
  ]),
  image('', 'ui://gotItem/chest', { centerX: 0, top: 14 }),
  // Wide enough for the widest screen while the dialog is still growing.
  group('band', { centerX: 0, top: 336, size: [1240, BAND], pivot: 0.5 }, [
    graph('', { fill: true, color: color.lacquer }),
    graph('', { left: 0, right: 0, bottom: 0, height: BAND / 2, color: color.lacquerDark }),
    goldLine(0),
    goldLine(BAND),
  ]),
  list('CC_listItems', {
    item: 'ui://base/CustomItem',
    centerX: 0,
    top: 372,
    size: [472, 256],
    columns: 4,
    gap: [24, 22],
    padding: [12, 16, 12, 12],
    align: 'center',
    verticalAlign: 'middle',
  }),
  group('title', { centerX: 0, top: 282, size: [360, 84], pivot: 0.5 }, [ribbon('恭喜获得', { size: [360, 84] })]),
  closeHint({ centerX: 0, midY: 790 }),
]);
