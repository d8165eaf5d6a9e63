/*
 * Lists the privileges of one VIP level under a coloured head; the state `next` only turns that
 * head gold, so one widget serves both columns of the VIP dialog.
 */
import { card } from '../kit/frames';
import { image, list, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

export default widget({ size: [272, 262], controllers: { state: ['current', 'next'] } }, [
  card(),
  image('', 'ui://vip/list-head', {
    left: 2,
    right: 2,
    top: 2,
    height: 44,
    color: color.lacquerLight,
    pages: { state: { next: { color: color.gold } } },
  }),
  text('CC_labelVipLevel', '', { ...outlined(27), centerX: 0, midY: 25 }),
  list('CC_listPrivileges', { item: 'ui://vip/CustomVIPOnePrivilege', left: 0, right: 0, top: 48, bottom: 10 }),
]);
