// The built script lies in a folder of its own, below the game's.
const WAY_UP = import.meta.env.BASE_URL.replace('./', '../');

/** Where the game's files lie. The page that runs its script may lie elsewhere. */
export const gameFolder = new URL(WAY_UP, import.meta.url);
