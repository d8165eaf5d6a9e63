import type { MeshData, Painter } from '@/engine/draw/Painter';
import { Renderer } from '@/engine/draw/Renderer';
import type { JsonAsset } from '@/engine/resources/assets';
import { cutIntoBands } from './cutIntoBands';
import type { GroundData } from './GroundData';

/** A ground takes megabytes as triangles, and pooled bands outlive their battle: only the last one drawn is kept. */
let lastCut: { ground: JsonAsset; bands: MeshData[] } | undefined;

/** Draws the band of a map's ground on whose lower edge it stands. Each band is an actor, and is culled like one. */
export class GroundBand extends Renderer {
  ground: JsonAsset | null = null;

  protected paint(painter: Painter): void {
    const { ground, node } = this;
    if (!ground) return;

    const data = ground.read<GroundData>();
    if (lastCut?.ground !== ground) lastCut = { ground, bands: cutIntoBands(data) };
    // In a battle it is the display node above that stands on the map.
    const y = node.y + (node.parent?.y ?? 0);
    painter.mesh(lastCut.bands[Math.round((y / data.height + 0.5) * data.bands)]);
  }
}
