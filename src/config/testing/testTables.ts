/*
 * Starts a headless world, clears the message handler and then installs each given table in the
 * database under its own key, with an empty field type map.
 */
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { MsgHandler } from '@/foundation/MsgHandler';
import { DbManager } from '../DbManager';

/** For tests: a fresh world whose database holds these tables. */
export function worldWithTables(tables: Record<string, [rule: string, datas: object]>): HeadlessWorld {
  const world = new HeadlessWorld().start();
  MsgHandler.clear();
  for (const [name, [rule, datas]] of Object.entries(tables)) {
    DbManager.install({ [name]: { name, rule, datas, fieldName_2_type: {} } });
  }
  return world;
}
