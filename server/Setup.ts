import type { Tables } from '@/contract/tables';
import type { Database } from './database';
import type { Settings } from './settings';

/** What a service is made of. */
export interface Setup {
  database: Database;
  settings: Settings;
  tables: Tables;
  now(): number;
}
