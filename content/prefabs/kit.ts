import type { ComponentData, NodeData, NodeProperties, PropertyValue, Reference } from '@/engine/prefab/prefabData';
import type { TextStyle } from '@/engine/text/textStyle';

/** What a prefab file exports: prefabs and scenes by resource path. */
export type Prefabs = Record<string, NodeData>;

type Properties = Record<string, PropertyValue>;
type NodeOptions = NodeProperties & { scale?: number };
type Part = NodeData | ComponentData;

/** A node with its components and children, which may stand in any order. */
export function node(name: string, { scale, ...properties }: NodeOptions = {}, parts: Part[] = []): NodeData {
  const components = parts.filter(part => 'type' in part);
  const children = parts.filter(part => 'name' in part);
  return {
    name,
    ...(scale !== undefined && { scaleX: scale, scaleY: scale }),
    ...properties,
    ...(components.length > 0 && { components }),
    ...(children.length > 0 && { children }),
  };
}

/** Another prefab inside this one. */
export function instance(path: string, name: string, options: NodeOptions = {}, parts: Part[] = []): NodeData {
  return { ...node(name, options, parts), prefab: path };
}

export const component = (type: string, properties: Properties = {}): ComponentData => ({ type, properties });

/** Loads with the prefab. */
export const resource = (path: string): Reference => ({ $: 'resource', path });

/** A node by its path from the root of the prefab. */
export const nodeRef = (path: string): Reference => ({ $: 'node', node: path });

export const componentRef = (path: string, type: string): Reference => ({ $: 'component', node: path, type });

export const color = (hex: string): Reference => ({ $: 'color', hex });

export const sprite = (path: string, properties: Properties = {}) =>
  component('Sprite', { spriteFrame: resource(path), ...properties });

type LabelOptions = Partial<Omit<TextStyle, 'outlineColor' | 'shadowColor'>> &
  Partial<Record<'color' | 'outlineColor' | 'shadowColor', string>>;

/** Colours are hex texts. */
export function label(text: string, { color: fill, outlineColor, shadowColor, ...style }: LabelOptions = {}) {
  return component('Label', {
    string: text,
    ...(fill && { color: color(fill) }),
    style: {
      ...style,
      ...(outlineColor && { outlineColor: color(outlineColor) }),
      ...(shadowColor && { shadowColor: color(shadowColor) }),
    },
  });
}

type SkeletonOptions = {
  skin?: string;
  loop?: boolean;
  animation?: string;
  timeScale?: number;
  /** Children of the skeleton's node that follow its sockets. */
  sockets?: { name: string; target: Reference; behind?: boolean }[];
};

/** A figure, or an effect file whose effects the game plays by name. */
export function skeleton(path: string, { animation, ...options }: SkeletonOptions = {}) {
  return component('Skeleton', { skeletonData: resource(path), ...options, ...(animation && { animation }) });
}

/** One effect, which plays whenever its node comes alive. */
export const effect = (path: string, name: string, properties: Properties = {}) =>
  component('Effect', { skeletonData: resource(path), effect: name, ...properties });

export const camera = (properties: Properties = {}) => component('Camera', properties);
