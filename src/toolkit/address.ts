const SCHEME = 'ui://';

/** The resource folder of all packages. */
export const PACKAGE_FOLDER = 'fgui/';

/** The resource behind an address. Anything that is no "ui://" address is a resource path already. */
export const resourcePathOf = (url: string) =>
  url.startsWith(SCHEME) ? PACKAGE_FOLDER + url.slice(SCHEME.length) : url;
