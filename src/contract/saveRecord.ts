export const RECORD_VERSION_VALUE = 1;

/** All progress. Any further key is a slot: a named copy of `MAIN`. */
export interface SaveRecord extends Record<string, unknown> {
  /** Each manager's and module's entry, under its own key. */
  MAIN: Record<string, unknown>;
  __version__: number;
}

const isMap = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export function isSaveRecord(value: unknown): value is SaveRecord {
  return isMap(value) && isMap(value.MAIN) && value.__version__ === RECORD_VERSION_VALUE;
}
