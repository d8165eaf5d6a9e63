/*
 * Fills the offer of automatic casting with a small scene: a spirit hops along three marks and
 * back, and each mark gives way as it lands. The hops and the presses are separate loops that keep
 * time because both are worked out from ROUND and HOP_SECONDS.
 */
import { type Key, loop, spin } from '../kit/motion';
import { group, image } from '../kit/objects';
import { offer } from './offer';

const KINDS = ['attack', 'defence', 'recovery'];
const GAP = 140;
const HOP_SECONDS = 0.6;
/** The marks on which the spirit lands, in turn. */
const ROUND = [0, 1, 2, 1, 0];

/**
 * Sideways and upward motion have keys of their own, so the spirit moves evenly across while it
 * rises and falls.
 */
const hops = ROUND.flatMap((mark, hop): Key[] => {
  const landing: Key = [hop * HOP_SECONDS, { dx: mark * GAP }, 'linear'];
  const down: Key = [hop * HOP_SECONDS, { dy: 0 }, 'quadIn'];
  // The top of a leap lies halfway between landings: hop 1 peaks at 0.3 s and lands at 0.6 s, 140
  // to the right. The first landing has no leap before it, as its peak would fall before zero.
  return hop === 0 ? [landing, down] : [[(hop - 0.5) * HOP_SECONDS, { dy: -30 }], landing, down];
});

const presses = (mark: number) =>
  ROUND.flatMap((landed, hop): Key[] => {
    const time = hop * HOP_SECONDS;
    // Holds full size until just before the landing; the limit keeps the first key from falling at
    // -0.05 s.
    const rest: Key = [Math.max(0, time - 0.05), { scale: 1 }];
    // The last landing repeats the first one's place, so the press is left to the start of the
    // next round.
    if (landed !== mark || hop === ROUND.length - 1) return [[time, { scale: 1 }]];
    // For mark 1, hop 1 lands at 0.6 s: full size at 0.55, pressed at 0.66, back at 0.95, well
    // before the next landing at 1.2.
    return [rest, [time + 0.06, { scale: 0.82 }], [time + 0.35, { scale: 1 }, 'backOut']];
  });

export default offer('自动施法', '', '获取10分钟自动施法', [
  image('', 'ui://game/offer-night'),
  KINDS.map((kind, mark) =>
    group('', { size: 88, center: [101 + mark * GAP, 152], motion: loop(presses(mark)) }, [
      image('', `ui://game/glow-${kind}`, { fill: -15, motion: spin() }),
      image('', `ui://game/mark-${kind}`, { fill: true }),
    ]),
  ),
  image('', 'ui://base/spirit', { width: 112, midX: 101, bottom: 84, motion: loop(hops) }),
]);
