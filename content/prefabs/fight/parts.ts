// What the prefabs of fighters and shots are made of.
import { readFileSync } from 'node:fs';
import { component, node, sprite } from '../kit';

/** The size at which a figure's drawing stands in battle. */
export const BATTLE_SCALE = 0.4;

export function readContent<Data>(path: string): Data {
  return JSON.parse(readFileSync(new URL(`../../${path}.json`, import.meta.url), 'utf8'));
}

/** The width and height of a figure's drawing, at a scale. */
export function sizeOf(rig: string, scale: number) {
  const [width, height] = readContent<{ size: [number, number] }>(`skeletons/${rig}`).size;
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** An upright box that stands on `bottom`. */
export function collider(width: number, height: number, bottom = 0) {
  const [right, top] = [width / 2, bottom + height];
  const points = [
    { x: -right, y: bottom },
    { x: right, y: bottom },
    { x: right, y: top },
    { x: -right, y: top },
  ];
  return component('VexelPolygonCollider2D', { points });
}

export const shadow = (width: number) => node('shadow', { width, height: width / 3 }, [sprite('art/fight/shadow')]);
