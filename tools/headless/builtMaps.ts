import type { StageMapJson } from '@/config/maps/StageMapJson';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import type { DataEntry } from '@/engine/resources/manifest';

const parse = (file: string) => JSON.parse(new TextDecoder().decode(readBuiltFile(file)));

let entries: Record<string, DataEntry> | undefined;

/** A resource of the built content that is a JSON file of its own, without a running game. */
export function builtJson<Content>(path: string): Content {
  entries ??= parse('manifest.json').resources;
  const entry = entries?.[path];
  if (!entry) throw new Error(`${path} has not been built`);
  return parse(entry.file);
}

export const builtMap = (name: string) => builtJson<StageMapJson>(`cfg/stages/${name}`);
