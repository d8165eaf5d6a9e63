import { GUIDE_ID } from '@/config/ids/guides';

/** The guides that a new player meets before this one, in their order. */
export function guidesBefore(guideId: number): number[] {
  const guides = Object.values(GUIDE_ID);
  return guides.slice(0, guides.indexOf(guideId));
}
