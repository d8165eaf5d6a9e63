/*
 * One letter in the mailbox list. The controller bOpen swaps a sealed letter on a highlighted card
 * for an opened one on a plain card.
 */
import { card } from '../kit/frames';
import { FLAG, group, image, text, widget } from '../kit/objects';
import { color, inked, prose } from '../kit/style';

const postmark = (ink: string) => image('', 'ui://email/postmark', { at: [434, 12], color: ink });

/**
 * The title stays outside both groups, so it is one object with one name, and it just turns softer
 * in colour once bOpen is true.
 */
export default widget({ size: [560, 94], controllers: { bOpen: FLAG } }, [
  group('', { show: { bOpen: false } }, [
    card({ fill: true, chosen: true }),
    image('', 'ui://email/letter-sealed', { at: [19, 7], width: 89 }),
    postmark('#F0C869'),
  ]),
  group('', { show: { bOpen: true } }, [
    card(),
    image('', 'ui://email/letter-read', { at: [21, 1], width: 83 }),
    postmark('#E2CDA0'),
  ]),
  text('CC_labelTitle', '', {
    ...inked(25),
    left: 128,
    midY: 34,
    singleLine: true,
    maxWidth: 400,
    pages: { bOpen: { true: { color: color.soft } } },
  }),
  text('CC_labelContent', '', { ...prose(19, color.soft), left: 128, midY: 64 }),
]);
