import { formatFullTime } from '@/foundation/helpers/calendar';
import type { PostInfo } from '@/systems/mgrPostbox';

/** As in "2027/3/5", by the local calendar. */
export function sendDateOf(post: PostInfo): string {
  return formatFullTime(post.base.sendTime * 1000, '%y/%m/%d');
}
