/*
 * Lists the invitation tasks in a framed dialog, with the two friends and a glow rising above the
 * frame.
 */
import { closeHint, frame, rays, ribbon, spark } from '../kit/frames';
import { dialog, image, list } from '../kit/objects';

/** The room above the frame, for the two friends. */
const TOP = 200;

/**
 * A row of 560 and the padding of 6 on both sides fill the list's 572. The friends come before the
 * frame, which therefore covers whatever of them reaches below TOP.
 */
export default dialog({ size: [640, TOP + 690] }, [
  rays({ size: 600, centerX: 0, midY: TOP - 130, alpha: 0.24 }),
  image('', 'ui://invite/friends', { centerX: 0, top: TOP - 284 }),
  spark({ size: 44, centerX: 0, midY: TOP - 170 }),
  frame({ left: 0, right: 0, top: TOP, bottom: 0 }),
  ribbon('邀请有礼', { centerX: 0, top: TOP - 30, width: 280 }),
  list('CC_listItems', {
    item: 'ui://invite/CustomInviteItem',
    at: [34, TOP + 50],
    size: [572, 596],
    gap: 14,
    padding: 6,
  }),
  closeHint(),
]);
