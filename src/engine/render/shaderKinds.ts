/** Bits of the overlay's fourth byte. */
export const GRAYED = 1;
export const ADDITIVE = 2;
/** The texture slot of a vertex that shows only its colour. */
export const NO_SLOT = 255;

/** How many clips a draw call can tell apart, besides none, and the numbers that describe one. */
export const CLIP_SLOTS = 15;
export const CLIP_FORM = 8;
export const CLIP_NUMBERS = (1 + CLIP_SLOTS) * CLIP_FORM;

/** What a shader can do besides tinting. Each step includes the ones before it. */
export enum Skill {
  TINT,
  /** Overlays and grey. */
  LOOKS,
  /** Clips pixel by pixel, as round corners and turned pictures need. */
  CLIPS,
}

export interface ShaderKind {
  textures: number;
  skill: Skill;
  /** Of a pixel, roughly. A weak graphics chip pays for every texture and skill, used or not. */
  cost: number;
}

/** The cheapest first. They are few, since each is compiled when it is first needed. */
export const SHADER_KINDS: readonly ShaderKind[] = [
  { textures: 0, skill: Skill.TINT, cost: 0.4 },
  { textures: 1, skill: Skill.TINT, cost: 1 },
  { textures: 4, skill: Skill.TINT, cost: 1.4 },
  { textures: 4, skill: Skill.LOOKS, cost: 1.6 },
  { textures: 4, skill: Skill.CLIPS, cost: 2 },
];

export function cheapestKind(textures: number, skill: Skill): ShaderKind | undefined {
  for (const kind of SHADER_KINDS) {
    if (kind.textures >= textures && kind.skill >= skill) return kind;
  }
  return undefined;
}
