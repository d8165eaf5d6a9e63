/** What the content build leaves for the game: `manifest.json`, with every resource by its path. */
export interface Manifest {
  resources: Record<string, ResourceEntry>;
  /** A built game starts with the few entries that its first screen needs. This is the file that has them all. */
  whole?: string;
}

export type ResourceEntry = SpriteEntry | DataEntry | AudioEntry | FontEntry;

/** A picture on an atlas page. Lengths are drawing units from the upper left, except `frame`. */
export interface SpriteEntry {
  kind: 'sprite';
  /** The page, a WebP with straight alpha. Like every `file`, it lies beside the manifest. */
  file: string;
  /** x, y, width and height on the page, in texture pixels. Empty edges are cut off. */
  frame: [number, number, number, number];
  /** Texture pixels to a drawing unit. */
  density: number;
  /** Width and height of the whole drawing, empty edges included. */
  size: [number, number];
  /** Where the frame begins inside the drawing. Absent when nothing was cut off; slices and ribbons never are. */
  trim?: [number, number];
  /** Where the drawing's own (0, 0) lies, such as the foot of a prop. Absent when that is its corner. */
  origin?: [number, number];
  /** Left, top, right and bottom margins that keep their size when the picture is stretched. */
  slice?: [number, number, number, number];
  /** Nothing lies between the margins, as in a frame, so nothing need be drawn there. */
  hollow?: true;
  /** A part that lets nothing through, as x, y, width and height. Absent when it is small. */
  solid?: [number, number, number, number];
}

export interface DataEntry {
  kind: 'json' | 'bytes' | 'prefab' | 'scene' | 'skeleton' | 'effect' | 'package';
  file: string;
  /** Set when `file` is a JSON map that holds several resources: the key of this one. */
  member?: string;
  /** Resources that load with this one, so that it can be used at once. */
  needs?: string[];
}

export interface AudioEntry {
  kind: 'audio';
  /** Recordings of the same sound; each play picks one. */
  takes: { file: string; seconds: number }[];
  loopStart?: number;
  loopEnd?: number;
}

export interface FontEntry {
  kind: 'font';
  faces: FontFaceEntry[];
}

export interface FontFaceEntry {
  family: string;
  /** A browser thickens a face that is asked to be bold, unless it is told that the face is bold already. */
  weight: 'normal' | 'bold';
  /** WOFF2. */
  file: string;
  /** Widths in em of the characters that differ from `defaultAdvance`. */
  advances: Record<string, number>;
  defaultAdvance: number;
}

/** An effect file as it is shipped: its effects by name, and what they draw with. */
export interface EffectFile<Effect> {
  effects: Record<string, Effect>;
  /** By name: pivot x, pivot y, width and height of one frame, and the number of frames. */
  pictures: Record<string, [number, number, number, number, number]>;
}

/** The records of an entry that name its files. */
export function fileHoldersOf(entry: ResourceEntry): { file: string }[] {
  if (entry.kind === 'audio') return entry.takes;
  return entry.kind === 'font' ? entry.faces : [entry];
}

/** Every file that a manifest names, each once. */
export function filesOf({ resources }: Manifest): Set<string> {
  return new Set(Object.values(resources).flatMap(entry => fileHoldersOf(entry).map(holder => holder.file)));
}

/** The sprite of a picture that a skeleton's skin names, such as `hero/body`. */
export const skeletonPicturePath = (file: string) => `skeletons/parts/${file}`;

/** The sprite of one frame of an effect's picture. */
export const effectPicturePath = (name: string, frame: number) => `effects/pictures/${name}/${frame}`;
