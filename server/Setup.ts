import type { Client } from '@libsql/client';
import type { Tables } from '@/contract/tables';
import type { Settings } from './settings';

/** What a service is made of. */
export interface Setup {
  database: Client;
  settings: Settings;
  tables: Tables;
  now(): number;
}
