import { Component } from '@/engine/Component';

export type BodyMaterial = 'soft' | 'wood' | 'stone' | 'metal' | 'ghost';

/** Says in a fighter's prefab what he sounds like when he is struck. */
export class FighterBody extends Component {
  material: BodyMaterial = 'soft';
}
