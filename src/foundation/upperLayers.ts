/** What the self-check compares of a configuration table. */
export interface TableShape {
  rule: string;
  fieldName_2_type: Readonly<Record<string, string>>;
}

/** What the ads that follow panels know of one. */
export interface OpenPanel {
  readonly viewName: string;
  getDeamonAdDealy(): number;
}

/** What the lower floors ask of those above them, which they may not import: the initialiser hands it in. */
export interface UpperLayers {
  resetGuide(): void;
  /** Reads the tutorial's progress from the save record again. */
  reloadGuide(): void;
  /** Closes every panel and opens the main screen. */
  returnToMainScreen(): void;
  /** The same, but only from the main screen and those above it, which hold pets and pieces of the record before. */
  renewMainScreen(): void;
  hasView(viewName: string): boolean;
  isPanel(viewName: string): boolean;
  /** From the lowest to the topmost. */
  openPanels(): readonly OpenPanel[];
  findTable(tableName: string): TableShape | undefined;
  isPlatformH5(): boolean;
  supportsCloudSave(): boolean;
  /** A host may repeat the question's name in its answer. */
  requestCloudSave(question: string): void;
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
