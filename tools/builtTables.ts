import { strFromU8, unzlibSync } from 'fflate';
import type { TableJson } from '@/config/DataBase';
import type { Tables } from '@/contract/tables';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { fileHoldersOf, type Manifest } from '@/engine/resources/manifest';

/** The tables as the game will load them, for the service to judge entries by. The content must have been built. */
export function builtTables(): Tables {
  const manifest: Manifest = JSON.parse(strFromU8(readBuiltFile('manifest.json')));
  const [{ file }] = fileHoldersOf(manifest.resources['cfg/db']);
  const packed = readBuiltFile(file).subarray('zip-json'.length);
  const database: Record<string, TableJson> = JSON.parse(strFromU8(unzlibSync(packed)));
  return name => database[name].datas;
}
