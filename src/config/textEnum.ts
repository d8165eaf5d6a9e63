/** An enum whose values are its own names, so that tables and saved records can spell them as plain texts. */
export function textEnum<const Name extends string>(names: readonly Name[]): { readonly [Key in Name]: Key } {
  return mapNames(names, name => name);
}

/** A map with one member for each name. The caller's return type says what the members hold. */
function mapNames(names: readonly string[], memberOf: (name: string) => string) {
  const members = Object.create(null);
  for (const name of names) members[name] = memberOf(name);
  // The copy is a plain object, whose members the engine reads faster than those of a growing map.
  return { ...members };
}

/** An enum whose values are resource paths that follow from the names. */
export function pathEnum<const Name extends string>(
  names: readonly Name[],
  pathOf: (name: string) => string,
): Readonly<Record<Name, string>> {
  return mapNames(names, pathOf);
}
