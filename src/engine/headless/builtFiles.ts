import { readFileSync } from 'node:fs';

const BUILT = new URL('../../../.build/res/', import.meta.url);

/** Reads what `npm run content` built. */
export const readBuiltFile = (file: string): Uint8Array => readFileSync(new URL(file, BUILT));
