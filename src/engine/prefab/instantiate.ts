/*
 * Builds node trees from prefab data or from live nodes. Both ways take two passes: nodes and
 * components are made first and noted in a map, then the components' values are filled in, so a
 * reference may point to something that comes later in the tree. A nested prefab is built to the
 * end before the outer data is laid over it, so its own node paths start at its own root.
 */
import { Component, type ComponentClass } from '../Component';
import { Color } from '../math/Color';
import { Node } from '../Node';
import { Asset, Prefab } from '../resources/assets';
import { resources } from '../resources/resources';
import { Scene } from '../Scene';
import { world } from '../world';
import { componentClassOf } from './componentRegistry';
import type { ComponentData, NodeData, PropertyValue, Reference } from './prefabData';

/** Makes the nodes of a loaded prefab, or a copy of a node with all under it. */
export function instantiate(original: Prefab | Node): Node {
  if (original instanceof Node) return copyTree(original);
  const root = build(original.data, rootOf(original.data));
  // If the data itself rests on another prefab, that one's path was just set on this same node,
  // and is replaced here.
  root.prefabPath = original.path;
  return root;
}

export function buildScene(name: string, prefab: Prefab): Scene {
  return build({ ...prefab.data, name }, new Scene());
}

/** Properties are assigned when the whole tree stands, since they may point anywhere in it. */
function build<Root extends Node>(data: NodeData, root: Root): Root {
  const made = new Map<Component, ComponentData>();
  fill(root, data, made);
  for (const [component, { properties = {} }] of made) {
    for (const [key, value] of Object.entries(properties)) Reflect.set(component, key, resolve(value, root));
  }
  return root;
}

function rootOf({ prefab: path }: NodeData): Node {
  if (path === undefined) return new Node();
  const prefab = resources.get(path, Prefab);
  if (!prefab) world.log.error(`The nested prefab "${path}" is not loaded`);
  // An empty node stands in for a missing prefab, so the properties, components and children given
  // beside its path still have a place to go.
  return prefab ? instantiate(prefab) : new Node();
}

function fill(node: Node, data: NodeData, made: Map<Component, ComponentData>): void {
  // Components and children must not reach the assignment below: here they are plain data, while
  // the node has live lists under the same names.
  const { prefab: _, components = [], children = [], ...properties } = data;
  // Only the listed keys are written. A nested prefab with x 10 and opacity 0.5, placed with x 30,
  // ends with x 30 and opacity 0.5.
  Object.assign(node, properties);
  for (const component of components) {
    const kind = componentClassOf(component.type);
    if (kind) made.set(node.addComponent(kind), component);
    else world.log.error(`Node "${data.name}" names the unknown component "${component.type}"`);
  }
  for (const childData of children) {
    const child = rootOf(childData);
    node.addChild(child);
    fill(child, childData, made);
  }
}

/**
 * The key "$" is thereby reserved: plain data that has it is taken for a reference.
 */
const isReference = (value: object): value is Reference => '$' in value;

/**
 * Makes arrays and objects anew on each call, so two instances of a prefab do not share them.
 * References nested inside are resolved too.
 */
function resolve(value: PropertyValue, root: Node): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(item => resolve(item, root));
  if (!isReference(value)) {
    return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, resolve(item, root)]));
  }
  const found = follow(value, root);
  if (!found) world.log.error(`In "${root.name}", ${JSON.stringify(value)} leads nowhere`);
  return found;
}

function follow(reference: Reference, root: Node): object | null {
  if (reference.$ === 'color') return Color.fromHex(reference.hex);
  if (reference.$ === 'resource') return resources.get(reference.path, Asset);
  const node = root.getChildByPath(reference.node);
  if (reference.$ === 'node') return node;
  const kind = componentClassOf(reference.type);
  return node && kind ? node.getComponent(kind) : null;
}

// biome-ignore format: a list of words
const COPIED_PROPERTIES = [
  'name', 'prefabPath', 'active', 'position', 'scale', 'angle', 'width', 'height', 'anchorX', 'anchorY',
  'opacity', 'zIndex', 'behindParent', 'clip', 'clipRadius', 'clipInverted',
] as const;

const isComponentClass = (value: unknown): value is ComponentClass => typeof value === 'function';

/** Copies share what their originals point at, unless that lies inside the copied tree. */
function copyTree(original: Node): Node {
  const copies = new Map<unknown, object>();
  const root = copyNode(original, null, copies);
  for (const component of original.getComponentsInChildren(Component)) {
    const copy = copies.get(component);
    if (!(copy instanceof Component)) continue;
    copy.enabled = component.enabled;
    // The map is full by now, so links between copied components work in both directions. For a
    // value outside the tree the lookup gives undefined.
    copy.copyFrom(component, value => copies.get(value));
  }
  return root;
}

function copyNode(original: Node, parent: Node | null, copies: Map<unknown, object>): Node {
  const node = new Node();
  node.parent = parent;
  node.layer = original.ownLayer;
  for (const key of COPIED_PROPERTIES) Reflect.set(node, key, original[key]);
  copies.set(original, node);
  for (const component of original.components) {
    if (isComponentClass(component.constructor)) copies.set(component, node.addComponent(component.constructor));
  }
  for (const child of original.children) copyNode(child, node, copies);
  return node;
}
