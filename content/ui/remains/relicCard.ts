// The parts that the dialogs about one relic share.
import { card, plaque } from '../kit/frames';
import { type Look, spin } from '../kit/motion';
import { type Child, graph, group, image, instance, loader, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, inked, outlined } from '../kit/style';
import { LINES, words } from '../mainPlayer/sheet';

const picture = (name: string) => `ui://remains/${name}`;

/** The wheel that turns behind a dialog's upper edge, lit by a quality. */
export const halo = (light?: string): Child => [
  image('', picture('halo'), { centerX: 0, top: -194 }),
  image('', 'ui://remainCore2/trigrams', { size: 346, centerX: 0, midY: 0, motion: spin(6) }),
  loader('CC_loaderQualityEffect', { url: light, size: 244, centerX: 0, midY: 0, motion: spin(-6) }),
];

/**
 * The ink square is 8 larger than the item and so shows as a border of 4. The strengthening dialog
 * shakes CC_nodeItem by this name.
 */
export const relicAndName: Child = [
  graph('', { size: 120, centerX: 0, midY: -14, radius: 19, color: color.ink }),
  instance('CC_nodeItem', 'ui://base/CustomRemainItems', { size: 112, centerX: 0, midY: -14 }),
  text('CC_labelName', '', { ...outlined(38), centerX: 0, midY: 76 }),
];

/**
 * `options` comes last, so a caller can add a side or replace what is set here. The dialog that
 * uses it must have the controller CC_bMaxCtrl.
 */
export const highestLevelMark = (options: Options) =>
  group('', { size: [116, 52], top: -26, show: { CC_bMaxCtrl: true }, ...options }, [
    plaque({ width: 116, height: 52 }),
    text('', '满级', { ...outlined(27, color.goldText), centerX: 0, centerY: 0 }),
  ]);

/** Three lines of attributes and the trait below them, 246 high together. `hasTrait` names the flag that greys it. */
export function attributesAndTrait(top: number, hasTrait?: string): Child {
  // Without a flag this gives undefined, and the trait keeps its normal look. With one, the look
  // applies on the page 'false' alone, so the dialog must have a controller of that name.
  const without = (look: Look) => (hasTrait ? { [hasTrait]: { false: look } } : undefined);
  // The height comes from 146 for the lines, a gap of 16 and 84 for the trait. With top at 160 the
  // cards span 160 to 306 and 322 to 406, and callers place what follows by that end.
  return [
    group('', { left: 42, right: 42, top, height: 146 }, [
      card(),
      LINES.map(line => {
        // The lines' middles fall at 25, 72 and 119. The dividers lie 24 higher, at 48 and 95, and
        // the first line has none.
        const midY = line * 47 - 22;
        return [
          line > 1 && graph('', { left: 20, right: 20, midY: midY - 24, height: 2, color: color.paperLine }),
          image(`CC_imageBullet${line}`, picture('bullet'), { midX: 30, midY }),
          text(`CC_labelBaseAttriName${line}`, '', { ...words(22), left: 54, midY }),
          text(`CC_labelBaseAttri${line}`, '', { ...inked(25), right: 24, midY }),
        ];
      }),
    ]),
    group('', { left: 42, right: 42, top: top + 162, height: 84 }, [
      card(),
      image('', picture('trait'), { center: [44, 40], pages: without({ icon: picture('trait-none') }) }),
      text('CC_labelDesc', '', { ...words(21), fill: [84, 6, 16, 10], pages: without({ color: color.soft }) }),
    ]),
  ];
}
