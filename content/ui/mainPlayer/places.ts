import type { Placing } from '../kit/placing';

/** The two round entries of the role page. The main screen flies their icons there when they open. */
export const ENTRY_PLACES = {
  gemstone: { size: [68, 80], left: 32, top: 542 },
  pet: { size: [68, 80], right: 32, top: 542 },
} satisfies Record<string, Placing>;
