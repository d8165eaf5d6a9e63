import { DYNAMIC_ATLAS_GRID_SIZE } from '@/config/Const';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Texture } from '@/engine/resources/Texture';

/** The cells that one source texture takes. */
interface Block {
  row: number;
  column: number;
  rows: number;
  columns: number;
}

const overlap = (a: Block, b: Block) =>
  a.row < b.row + b.rows &&
  b.row < a.row + a.rows &&
  a.column < b.column + b.columns &&
  b.column < a.column + a.columns;

/** One large texture, cut into square cells, into which whole small textures are copied first-fit. */
export class DynamicAtlas {
  readonly texture: Texture;
  private readonly blocks = new Map<Texture, Block>();

  constructor(
    width: number,
    height: number,
    private readonly cellSize = DYNAMIC_ATLAS_GRID_SIZE,
  ) {
    this.texture = Texture.blank(width, height);
  }

  /** Where the frame lies in the atlas, or nothing when there is no room. Frames of one sheet share its block. */
  insertSpriteFrame(frame: SpriteFrame): { x: number; y: number; texture: Texture } | undefined {
    const block = this.blocks.get(frame.texture) ?? this.store(frame.texture);
    if (!block) return undefined;

    const x = block.column * this.cellSize + frame.rect.x;
    const y = block.row * this.cellSize + frame.rect.y;
    return { x, y, texture: this.texture };
  }

  /** Frees a texture's cells. Its pixels stay until others are copied over them. */
  deleteInnerTexture(texture: Texture): boolean {
    return this.blocks.delete(texture);
  }

  reset(): void {
    this.blocks.clear();
  }

  destroy(): void {
    this.reset();
    this.texture.destroy();
  }

  private store(source: Texture): Block | undefined {
    const block = this.findPlace(Math.ceil(source.height / this.cellSize), Math.ceil(source.width / this.cellSize));
    if (!block) return undefined;

    this.texture.drawTextureAt(source, block.column * this.cellSize, block.row * this.cellSize);
    this.blocks.set(source, block);
    return block;
  }

  private findPlace(rows: number, columns: number): Block | undefined {
    const taken = [...this.blocks.values()];
    for (let row = 0; (row + rows) * this.cellSize <= this.texture.height; row++) {
      for (let column = 0; (column + columns) * this.cellSize <= this.texture.width; column++) {
        const block = { row, column, rows, columns };
        if (!taken.some(other => overlap(block, other))) return block;
      }
    }
    return undefined;
  }
}
