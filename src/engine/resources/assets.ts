import type { NodeData } from '../prefab/prefabData';
import type { AudioEntry } from './manifest';

/** Anything loaded by path. Ask for this kind to get a resource whatever it is. */
export class Asset {
  constructor(readonly path: string) {}

  /** The last part of the path. */
  get name(): string {
    return this.path.slice(this.path.lastIndexOf('/') + 1);
  }
}

export type AssetKind<Kind extends Asset = Asset> = abstract new (...values: never[]) => Kind;

export class JsonAsset extends Asset {
  constructor(
    path: string,
    readonly json: unknown,
  ) {
    super(path);
  }

  /** The content as the type it was built from. Only for our own resources, which the compiler checked as source. */
  read<Content>(): Content {
    return this.json as Content;
  }
}

export class BytesAsset extends Asset {
  constructor(
    path: string,
    readonly bytes: Uint8Array,
  ) {
    super(path);
  }
}

/** A tree of nodes to make copies of, or a scene. */
export class Prefab extends Asset {
  constructor(
    path: string,
    readonly data: NodeData,
  ) {
    super(path);
  }

  override get name(): string {
    return this.data.name;
  }
}

/** The same sound twice within this time is only louder, and a crowd's blows would drown all else. */
const CROWDED_MILLISECONDS = 50;

export class AudioClip extends Asset {
  private plays = 0;
  private started = Number.NEGATIVE_INFINITY;

  constructor(
    path: string,
    readonly entry: AudioEntry,
  ) {
    super(path);
  }

  get duration(): number {
    return this.entry.takes[0].seconds;
  }

  /** The recordings take turns, so that none is heard twice in a row. */
  nextTake(): AudioEntry['takes'][number] {
    return this.entry.takes[this.plays++ % this.entry.takes.length];
  }

  /** Whether the sound may start anew to be heard. If so, that counts as its start. */
  claimStart(milliseconds: number): boolean {
    if (milliseconds - this.started < CROWDED_MILLISECONDS) return false;
    this.started = milliseconds;
    return true;
  }
}

export class Font extends Asset {
  constructor(
    path: string,
    /** Of its first face. */
    readonly family: string,
  ) {
    super(path);
  }
}
