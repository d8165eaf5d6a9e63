import type { Manifest } from '@/engine/resources/manifest';
import { filesBelow, readText } from './files';

export interface Reference {
  source: string;
  /** A resource path or a `ui://` address. */
  target: string;
}

const RESOURCE_PATH = /^(ui:\/|2d|art|cfg|effects|fgui|font|game|prefab|scene|skeletons|sound)\/[\w\-./]+$/;
/** Paths that code spells out. Those in `cfg/` are left out, since the game asks there for files that may be absent. */
const NAMED_IN_CODE = /'((?:ui:\/\/\w+|art|effects|fgui|font|game|prefab|scene|skeletons|sound)\/[\w/-]*\w)'/g;
const ADDRESS = /^ui:\/\/(\w+)\/(.+)$/;

/** Every text in `data` that looks like a resource path or an address, each once. */
export function referencesIn(data: unknown): string[] {
  const found = new Set<string>();
  JSON.stringify(data, (_key, value) => {
    if (typeof value === 'string' && RESOURCE_PATH.test(value)) found.add(value.replace(/\/spriteFrame$/, ''));
    return value;
  });
  return [...found];
}

export function referencesInCode(): Reference[] {
  return filesBelow('src', '.ts').flatMap(source =>
    [...readText(source).matchAll(NAMED_IN_CODE)].map(([, target]) => ({ source, target })),
  );
}

export const packageOf = (target: string): string | undefined => target.match(ADDRESS)?.[1];

/** What has to be loaded before `target` can be used: an address stands for its package. */
export function resourceBehind(target: string): string {
  const name = packageOf(target);
  return name ? `fgui/${name}` : target;
}

export function danglingReferences(references: Reference[], { resources }: Manifest, components: string[]): string[] {
  const addresses = new Set(components);
  const leadsSomewhere = (target: string) => addresses.has(target) || target.replace('ui:/', 'fgui') in resources;
  const texts = references
    .filter(({ target }) => !leadsSomewhere(target))
    .map(({ source, target }) => `${source}: ${target} leads nowhere`);
  return [...new Set(texts)];
}
