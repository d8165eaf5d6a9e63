// What the arena's screens share.
import { plusButton } from '../kit/buttons';
import { customButton, type FlowOptions, image, row, type TextOptions, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { common, outlined } from '../kit/style';

export const picture = (name: string) => `ui://pvp/${name}`;

/** A sign and the figure that it stands for: crossed swords for fight power, the cup for arena score. */
export const figureLine = (name: string, sign: 'power' | 'rank', style: TextOptions, options: FlowOptions) =>
  row('', { gap: 4, ...options }, [
    image('', common(`sign-${sign}`), { size: (style.fontSize ?? 20) * (sign === 'rank' ? 1.5 : 1.25) }),
    text(name, '0', style),
  ]);

/** The tickets, and the button that leads to more. It is larger than its disc, so that a finger finds it. */
export const tickets = (options: Options) =>
  row('', { gap: 6, ...options }, [
    image('', 'art/items/item-ticket-arena', { width: 78 }),
    text('CC_labelCount', '', outlined(30)),
    customButton('CC_buttonAdd', { size: [72, 64] }, [plusButton('', { centerX: 0, centerY: 0, touchable: false })]),
  ]);
