// The top of the battle screen, by mode.
import { plaque } from '../kit/frames';
import { type Child, group, image, row, text } from '../kit/objects';
import { outlined } from '../kit/style';

/**
 * Spread it into a piece's options to tie it to some modes. It works through the controller
 * declared in PanelGame, and takes plain strings, so a misspelt mode is not caught by the types.
 * It replaces a `show` given earlier in the same options.
 */
export const inMode = (...modes: string[]) => ({ show: { CC_controllerGameMode: modes } });

/** Tucked under the plaque. */
const tag = (name: string, mode: string, width: number, content: Child) =>
  group(name, { size: [width, 42], centerX: 0, top: 62, ...inMode(mode) }, [
    image('', 'ui://game/tag', { fill: true, outset: [4, 4, 4, 8] }),
    content,
  ]);

/**
 * A little below the middle of the 42-high tag, 25 rather than 21, as its top is under the plaque.
 */
const tagLine = { centerX: 0, midY: 25 };

/**
 * The tags come before the plaques, so that the plaques cover their upper edge. The name "heading"
 * is the one PanelGame's opening transition moves. MAIN has the stage name and a count,
 * SECRET_REALM the stage name, a wave and a clock, and TRAINING the stage name alone. PVP has a
 * wider plaque with its own clock at 360, and a word 116 to either side.
 */
export const heading = group('heading', { size: [720, 110], centerX: 0, top: 0 }, [
  tag(
    'CC_nodeRevenge',
    'MAIN',
    128,
    row('', { ...tagLine, gap: 2 }, [
      text('', '第', outlined(20)),
      text('CC_labelRevengeCount', '1', outlined(20)),
      text('', '战', outlined(20)),
    ]),
  ),
  tag('', 'SECRET_REALM', 132, text('CC_labelWave', '', { ...outlined(20), ...tagLine, centerX: -3 })),
  group('', inMode('MAIN', 'SECRET_REALM', 'TRAINING'), [
    plaque({ width: 300, centerX: 0, top: 16 }),
    text('CC_labelStageName', '训练场', { ...outlined(27), centerX: 0, midY: 42, singleLine: true, maxWidth: 250 }),
  ]),
  group('', inMode('SECRET_REALM'), [
    image('CC_nodeCountdown', 'ui://game/clock', { size: 78, center: [526, 46] }),
    text('CC_labelCountdown', '', { ...outlined(27), center: [526, 46] }),
  ]),
  group('', inMode('PVP'), [
    plaque({ width: 368, centerX: 0, top: 16 }),
    text('', '擂台', { ...outlined(28), center: [244, 42] }),
    text('', '比武', { ...outlined(28), center: [476, 42] }),
    image('', 'ui://game/clock', { center: [360, 62] }),
    text('CC_labelPvpCountdown', '', { ...outlined(40), center: [360, 61] }),
  ]),
]);
