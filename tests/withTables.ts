import { gzipSync, strToU8 } from 'fflate';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import database, { type TABLES } from '../content/tables/database';

/** A `readFile` for `startGame`, by which these tables take the place of the shipped ones. */
export function withTables(changes: Partial<Record<keyof typeof TABLES, object>>): typeof readBuiltFile {
  const document = JSON.parse(JSON.stringify(database));
  for (const [name, rows] of Object.entries(changes)) document[name].datas = rows;
  const packed = Buffer.concat([strToU8('zip-json'), gzipSync(strToU8(JSON.stringify(document)), { level: 0 })]);
  return file => (file.startsWith('cfg-db.') ? packed : readBuiltFile(file));
}
