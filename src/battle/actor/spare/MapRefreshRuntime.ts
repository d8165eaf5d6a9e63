import type { Node } from '@/engine/Node';
import type { Battle } from '../Battle';

export interface MapTile {
  path: string;
  width: number;
  height: number;
}

/** The plan of a map that is one large picture, cut into square tiles. */
export class MapRefreshRuntime {
  tileSize = 1024;
  /** Of the last tile, counted from 0. */
  maxRow = 0;
  maxCol = 0;
  width = 0;
  height = 0;
  readonly mapReses: string[] = [];
  resNode: Node | null = null;

  constructor(
    readonly stageId: number | string,
    readonly controller: Battle,
  ) {}

  getPreLoadRess(): string[] {
    return this.mapReses;
  }

  getMapPath(row: number, column: number): string {
    return `game/map/map${this.stageId}/map${row}_${column}`;
  }

  /** Answers the tiles row by row, and keeps nothing. Those at the far edges are cut short. */
  start(): MapTile[] {
    const { tileSize } = this;
    const tiles: MapTile[] = [];
    for (let row = 0; row <= this.maxRow; row++) {
      for (let column = 0; column <= this.maxCol; column++) {
        const width = Math.min(tileSize, this.width - column * tileSize);
        const height = Math.min(tileSize, this.height - row * tileSize);
        tiles.push({ path: this.getMapPath(row, column), width, height });
      }
    }
    return tiles;
  }

  update(_dt: number): void {}

  lateUpdate(_dt: number): void {}

  destroy(): void {
    this.resNode?.destroy();
    this.resNode = null;
  }
}
