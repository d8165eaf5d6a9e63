// Turns the data of a component into its objects.
import type { UiComponent } from './components/UiComponent';
import { Controller } from './motion/Controller';
import { Gears } from './motion/Gears';
import { Offset } from './motion/Offset';
import { Track } from './motion/Track';
import { Transition } from './motion/Transition';
import { ObjectFactory } from './ObjectFactory';
import { Relation } from './objects/Relation';
import type { UiObject } from './objects/UiObject';
import type { ComponentData, InstanceData, ObjectData, RelationData } from './packageData';

type ControllerLookup = (name: string) => Controller;

/** `outer` finds the controllers of the components that an inline one is written in. */
export function buildComponent(component: UiComponent, data: ComponentData, outer?: ControllerLookup): void {
  const findController = (name: string) =>
    component.getController(name) ?? outer?.(name) ?? missing(component, 'controller', name);

  component.isBuilding = true;
  component.setupFrame(data);
  for (const { name, pages } of data.controllers ?? []) component.controllers.push(new Controller(name, pages));
  const children = data.children.map(child => addChild(component, sizedIn(component, child), findController));

  // All relations take their bearings before any acts, so that a change runs down a whole chain.
  const relations = [
    ...children.flatMap((child, index) => relationsOf(component, child, data.children[index])),
    ...(data.relations ?? []).map(relation => tie(component, component, relation)),
  ];
  for (const relation of relations) relation.follow();

  for (const [index, child] of children.entries()) {
    const childData = data.children[index];
    if (childData.show || childData.gears) new Gears(child, childData, findController);
    for (const { keys, repeat, offset } of childData.motions ?? []) {
      child.addMotion(new Transition('', [new Track(child, keys)], { repeat, offset, autoPlay: true }));
    }
  }
  addTransitions(component, data);
  if (data.hole) component.setHole(childNamed(component, data.hole));

  component.isBuilding = false;
  component.constructExtension(data);
}

function missing(component: UiComponent, kind: string, name: string): never {
  throw new Error(`The layout ${component.packageItem?.url ?? component.name} has no ${kind} "${name}".`);
}

const childNamed = (component: UiComponent, name: string) =>
  component.findChild(name) ?? missing(component, 'object', name);

/** Gives an object that stretches with its parent the size that it has now. */
function sizedIn(parent: UiComponent, data: ObjectData): ObjectData {
  const { widthInset, heightInset } = data;
  if (widthInset === undefined && heightInset === undefined) return data;
  const sized = { ...data };
  if (widthInset !== undefined) sized.width = parent.width - widthInset;
  if (heightInset !== undefined) sized.height = parent.height - heightInset;
  return sized;
}

function addChild(parent: UiComponent, data: ObjectData, findController: ControllerLookup): UiObject {
  const child =
    data.kind === 'instance' ? createInstance(parent, data, findController) : ObjectFactory.newObject(data.kind);
  child.isBuilding = true;
  child.setup_beforeAdd(data);
  parent.addChild(child);
  child.isBuilding = false;
  child.setup_afterAdd(data);

  child.designWidth = data.width ?? child.width;
  child.designHeight = data.height ?? child.height;
  const [fromX, fromY] = data.from ?? [0, 0];
  const [holdX, holdY] = data.hold ?? [0, 0];
  child.setPosition(
    parent.width * fromX + (data.x ?? 0) + child.designWidth * (child.anchorX - holdX),
    parent.height * fromY + (data.y ?? 0) + child.designHeight * (child.anchorY - holdY),
  );
  return child;
}

function createInstance(parent: UiComponent, data: InstanceData, findController: ControllerLookup): UiComponent {
  const { source } = data;
  if (typeof source === 'string')
    return ObjectFactory.createObject(source, data.userData) ?? missing(parent, 'component', source);

  const component = ObjectFactory.newComponent(source.kind);
  component.name = data.name ?? '';
  const { width = source.width, height = source.height } = data;
  buildComponent(component, { ...source, width, height }, findController);
  return component;
}

function tie(parent: UiComponent, owner: UiObject, data: RelationData): Relation {
  return new Relation(owner, data.target ? childNamed(parent, data.target) : parent, data);
}

/** The relations that a child names, and those that keep it where its placement says. */
function relationsOf(parent: UiComponent, child: UiObject, data: ObjectData): Relation[] {
  const [fromX, fromY] = data.from ?? [0, 0];
  const [holdX, holdY] = data.hold ?? [child.anchorX, child.anchorY];
  const toParent: RelationData[] = [
    { follows: 'width', moves: 'x', factor: fromX },
    { follows: 'height', moves: 'y', factor: fromY },
    { follows: 'width', moves: 'width', factor: data.widthInset === undefined ? 0 : 1 },
    { follows: 'height', moves: 'height', factor: data.heightInset === undefined ? 0 : 1 },
  ];
  const toItself: RelationData[] = [
    { follows: 'width', moves: 'x', factor: child.anchorX - holdX },
    { follows: 'height', moves: 'y', factor: child.anchorY - holdY },
  ];
  const acts = (relation: RelationData) => relation.factor !== 0;
  return [
    ...toItself.filter(acts).map(relation => new Relation(child, child, relation)),
    ...[...toParent, ...(data.relations ?? [])].filter(acts).map(relation => tie(parent, child, relation)),
  ];
}

function addTransitions(component: UiComponent, data: ComponentData): void {
  const offsets = new Map<UiObject, Offset>();
  for (const { name, tracks, repeat, autoPlay } of data.transitions ?? []) {
    const built = tracks.map(({ target, keys }) => {
      const object = target ? childNamed(component, target) : component;
      if (!offsets.has(object)) offsets.set(object, new Offset(object));
      return new Track(object, keys, offsets.get(object));
    });
    const transition = new Transition(name, built, { repeat, autoPlay });
    component.transitions.push(transition);
    component.addMotion(transition);
  }
}
