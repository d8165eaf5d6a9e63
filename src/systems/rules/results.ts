/** Shows a battle's result, at once or when it suits. Whatever the battle pays has been paid by then. */
export type Reveal = (showResult: () => void) => void;

export const atOnce: Reveal = showResult => showResult();
