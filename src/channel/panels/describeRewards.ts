import { db } from '@/config/db';

/** A module's rewards in one line, as "[金币]*200、[羽毛]*2". */
export function describeRewards(moduleId: string): string {
  const rewards = db.get_from_channel_module_db(moduleId)?.rewards ?? [];
  const parts = rewards.map(([itemId, amount]) => {
    const item = db.get_from_item_db(itemId);
    return item ? `[${item.name}]*${amount}` : '';
  });
  return parts.join('、');
}
