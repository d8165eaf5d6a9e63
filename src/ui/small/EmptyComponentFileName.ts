import { Component } from '@/engine/Component';

/** The placeholder that scenes and prefabs can name as "EMPTY_COMPONENT". */
export class EmptyComponentFileName extends Component {}
