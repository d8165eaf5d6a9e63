/** What the self-check compares of a configuration table. */
export interface TableShape {
  rule: string;
  fieldName_2_type: Readonly<Record<string, string>>;
}

/**
 * What the foundation asks of the layers above it. Those derive from its classes, so importing them here would
 * make a circle: the initialiser hands them in.
 */
export interface UpperLayers {
  resetGuide(): void;
  /** Reads the tutorial's progress from the save record again. */
  reloadGuide(): void;
  /** Closes every panel and opens the main screen. */
  returnToMainScreen(): void;
  hasView(viewName: string): boolean;
  findTable(tableName: string): TableShape | undefined;
  isPlatformH5(): boolean;
  supportsCloudSave(): boolean;
  uploadCloudSave(recordText: string, userData: { bManual: boolean }): void;
  userLogin(): void;
  reportEvent(eventId: number, detail: string): void;
}

let bound: UpperLayers | undefined;

export function bindUpperLayers(layers: UpperLayers): void {
  bound = layers;
}

export function upperLayers(): UpperLayers {
  if (!bound) throw new Error('The initialiser has not run yet.');
  return bound;
}
