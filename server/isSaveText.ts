import { createClient } from '@libsql/client';
import { RECORD_VERSION_VALUE } from '@/contract/saveRecord';

const IS_RECORD = `SELECT CASE WHEN json_valid(:text)
  THEN json_type(:text, '$.MAIN') = 'object' AND :text -> '$.__version__' = :version END AS isRecord`;

const sqlite = createClient({ url: ':memory:' });

/**
 * Tells whether a text is a save record. SQLite reads it where it lies: to build all that a stranger's save may name
 * would hold up everybody else. It does so here, since the line to a database server may be slow.
 */
export async function isSaveText(text: string): Promise<boolean> {
  const { rows } = await sqlite.execute({ sql: IS_RECORD, args: { text, version: `${RECORD_VERSION_VALUE}` } });
  return rows[0].isRecord === 1;
}
