import { TAUGHT } from '../../content/tables/guide_db';

/** The guides that a new player meets before this one, in their order. */
export const guidesBefore = (guideId: number) => TAUGHT.slice(0, TAUGHT.indexOf(guideId));
