/** What a prefab may set on a node. */
export interface NodeProperties {
  x?: number;
  y?: number;
  z?: number;
  scaleX?: number;
  scaleY?: number;
  angle?: number;
  width?: number;
  height?: number;
  anchorX?: number;
  anchorY?: number;
  opacity?: number;
  zIndex?: number;
  layer?: number;
  active?: boolean;
  clip?: boolean;
  behindParent?: boolean;
}

/** A prefab, a scene, or a node in one. */
export interface NodeData extends NodeProperties {
  name: string;
  /** The node is an instance of this prefab; all else is laid over it. */
  prefab?: string;
  components?: ComponentData[];
  children?: NodeData[];
}

export interface ComponentData {
  /** Its name in the component registry. */
  type: string;
  /** Assigned in this order, before the component loads. */
  properties?: Record<string, PropertyValue>;
}

/** Stands for something that JSON cannot hold. Node paths start at the root of the prefab, which is "". */
export type Reference =
  | { $: 'resource'; path: string }
  | { $: 'node'; node: string }
  | { $: 'component'; node: string; type: string }
  | { $: 'color'; hex: string };

export type PropertyValue =
  | null
  | undefined
  | boolean
  | number
  | string
  | Reference
  | readonly PropertyValue[]
  | { readonly [key: string]: PropertyValue };
