import type { Painter, Painting } from '@/engine/draw/Painter';
import { Renderer } from '@/engine/draw/Renderer';
import { Color } from '@/engine/math/Color';
import { Rect } from '@/engine/math/Rect';
import type { JsonAsset } from '@/engine/resources/assets';
import type { GroundData, Strip } from './GroundData';

const SHADOW_ALPHA = 0.24 * 255;
/** The one stamp of a layer that has strips of its own. */
const IN_PLACE = [0, 0, 1, 1];

const area = new Rect();

/** Fills its node with the flat painting under a map. */
export class Ground extends Renderer {
  ground: JsonAsset | null = null;
  /** Made when it is first drawn, which without a screen is never. */
  private painting: Painting | null = null;

  /** The node waits in a pool after its battle, and needn't keep megabytes of outlines there. */
  override onDisable(): void {
    this.painting = null;
  }

  protected paint(painter: Painter): void {
    if (!this.ground) return;
    this.painting ??= paintingOf(this.ground.read<GroundData>());
    painter.painting(this.painting, this.node.getLocalRect(area));
  }
}

function paintingOf({ palette, shapes, layers: [base, ...layers] }: GroundData): Painting {
  const patches: Painting['patches'] = [];
  for (const layer of layers) {
    const color = Color.fromHex(palette[layer.c]).withAlpha(layer.c === 'shadow' ? SHADOW_ALPHA : 255);
    const stamps = 'at' in layer ? layer.at : IN_PLACE;
    for (let stamp = 0; stamp < stamps.length; stamp += 4) {
      for (const strip of 's' in layer ? layer.s : shapes[layer.k]) {
        patches.push({ points: ringOf(strip, stamps, stamp), color });
      }
    }
  }
  return { background: Color.fromHex(palette[base.c]), patches };
}

/** Goes round a stamped strip, up one side and down the other. */
function ringOf(strip: Strip, stamps: readonly number[], stamp: number): number[] {
  const count = strip.length / 2;
  const ring: number[] = [];
  for (let index = 0; index < count; index++) {
    const at = index < count / 2 ? 4 * index : 4 * (count - 1 - index) + 2;
    ring.push(stamps[stamp] + strip[at] * stamps[stamp + 2], -(stamps[stamp + 1] + strip[at + 1] * stamps[stamp + 3]));
  }
  return ring;
}
