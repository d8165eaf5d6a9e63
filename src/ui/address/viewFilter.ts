/** The part of an address after "?": what a view's context must hold. */
export type ViewFilter = Record<string, unknown>;

/** What an address can tell of a view. */
export interface Addressable {
  readonly viewName: string;
  readonly context: object;
}

/** Reads "Name?key=value&key=value", the first piece of both kinds of address. */
export function parseRoot(piece: string): { rootType: string; context: ViewFilter | null } {
  const [rootType, query] = piece.split('?');
  if (query === undefined) return { rootType, context: null };

  const pairs = query.split('&').map(pair => pair.split('='));
  return { rootType, context: Object.fromEntries(pairs.map(([key, value]) => [key, value])) };
}

export function formatRoot(rootType: string, filter: ViewFilter | null): string {
  if (!filter) return rootType;

  const pairs = Object.keys(filter)
    .sort()
    .filter(key => filter[key] !== '' && ['string', 'number', 'boolean'].includes(typeof filter[key]))
    .map(key => `${key}=${filter[key]}`);
  return pairs.length > 0 ? `${rootType}?${pairs.join('&')}` : rootType;
}

/** Values compare as texts. A key that the context lacks is looked up on the view itself. */
export function matchesRoot(view: Addressable | null, rootType: string, filter: ViewFilter | null): boolean {
  if (view?.viewName !== rootType) return false;

  for (const key in filter) {
    const value: unknown = Reflect.get(view.context, key) ?? Reflect.get(view, key);
    const wanted = filter[key];
    if (value == null || wanted == null || String(value) !== String(wanted)) return false;
  }
  return true;
}
