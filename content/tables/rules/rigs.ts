// What each monster's skeleton does not tell. A rig that has no line here can be given no role.
import type { BodyMaterial } from '@/battle/fight/damage/FighterBody';

interface Body {
  /** Chooses the sound of a hit on it. */
  material: BodyMaterial;
  /** Only for one that is drawn larger or smaller than the others. */
  scale?: number;
}

interface Striker extends Body {
  /** The effect of its blow. */
  blow: string;
}

interface Thrower extends Body {
  /** Where its shot starts, from its feet. */
  muzzle: [x: number, y: number];
  /** The effects of what it throws, in flight and as it lands. */
  shot: string;
  shotHit: string;
}

export const STRIKERS = {
  'monster-bamboo': { material: 'wood', blow: 'hit/blunt' },
  'monster-copter': { material: 'wood', blow: 'hit/blade' },
  'monster-pangolin': { material: 'metal', blow: 'hit/blunt' },
  'boss-lion': { material: 'stone', blow: 'beast/claw' },
  'boss-viper': { material: 'wood', blow: 'beast/stomp' },
  'monster-toad': { material: 'soft', blow: 'hit/blunt' },
  'monster-tadpole': { material: 'soft', blow: 'hit/pierce' },
  'monster-snail': { material: 'stone', blow: 'hit/blunt' },
  'boss-opera': { material: 'soft', blow: 'beast/stomp' },
  'boss-crab': { material: 'metal', blow: 'beast/claw' },
  'monster-yak': { material: 'soft', blow: 'hit/blunt' },
  'monster-dumpling': { material: 'soft', blow: 'hit/blunt', scale: 0.34 },
  'monster-bear': { material: 'soft', blow: 'beast/stomp' },
  'boss-yeti': { material: 'soft', blow: 'beast/stomp' },
  'boss-mammoth': { material: 'soft', blow: 'hit/blunt' },
  'monster-ember': { material: 'stone', blow: 'hit/blunt' },
  'monster-cracker': { material: 'wood', blow: 'hit/blunt', scale: 0.36 },
  'monster-coal': { material: 'stone', blow: 'hit/claw' },
  'boss-hotpot': { material: 'metal', blow: 'hit/pierce' },
  'boss-rooster': { material: 'soft', blow: 'hit/pierce' },
  'monster-corpse': { material: 'ghost', blow: 'hit/blunt' },
  'monster-pup': { material: 'ghost', blow: 'hit/blunt' },
  'monster-coffin': { material: 'wood', blow: 'hit/blunt' },
  'boss-judge': { material: 'ghost', blow: 'beast/stomp' },
  'boss-ferry': { material: 'wood', blow: 'beast/stomp' },
} satisfies Record<string, Striker>;

export const THROWERS = {
  'monster-teapot': { material: 'stone', muzzle: [49, 73], shot: 'shot/leaf', shotHit: 'hit/pierce' },
  'monster-puffer': { material: 'soft', muzzle: [26, 41], shot: 'shot/poison', shotHit: 'hit/poison' },
  'monster-haws': { material: 'stone', muzzle: [4, 116], shot: 'shot/ice', shotHit: 'hit/ice' },
  'monster-chili': { material: 'soft', muzzle: [18, 51], shot: 'shot/fire', shotHit: 'hit/fire' },
  'monster-paper': { material: 'ghost', muzzle: [49, 82], shot: 'shot/charm', shotHit: 'hit/ghost' },
} satisfies Record<string, Thrower>;

export type StrikerRig = keyof typeof STRIKERS;
export type ThrowerRig = keyof typeof THROWERS;
export type Rig = StrikerRig | ThrowerRig;

export const BODIES: Record<Rig, Body> = { ...STRIKERS, ...THROWERS };
