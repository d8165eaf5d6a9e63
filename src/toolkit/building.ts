// Turns the resolved data of a component into its objects.
import type { UiComponent } from './components/UiComponent';
import { Controller } from './motion/Controller';
import { Gears, gate } from './motion/Gears';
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
  // Its own controllers win over those of the enclosing components. An inline component hands its
  // lookup on as `outer`, so the search goes outward level by level and throws at the outermost
  // one, which the error then names.
  const findController = (name: string) =>
    component.getController(name) ?? outer?.(name) ?? missing(component, 'controller', name);

  // While this is set, handleChildChanged skips measuring the scroll content. constructExtension
  // measures once after the flag has dropped.
  component.isBuilding = true;
  component.setupFrame(data);
  // Controllers must exist before the children, because addChild gates a child by a page and
  // inline children look outward while they are being built.
  for (const { name, pages } of data.controllers ?? []) component.controllers.push(new Controller(name, pages));
  // The result keeps the order of data.children. The loops below rely on that when they pair both
  // arrays by index.
  const children = data.children.map(child => addChild(component, child, findController));

  // All relations take their bearings before any acts, so that a change runs down a whole chain.
  const relations: Relation[] = [];
  for (let index = 0; index < children.length; index++) {
    addRelations(relations, component, children[index], data.children[index]);
  }
  // Relations of the component itself: without a target, it is tied to itself.
  for (const relation of data.relations ?? []) relations.push(tie(component, component, relation));
  for (const relation of relations) relation.follow();

  for (let index = 0; index < children.length; index++) {
    const child = children[index];
    const { gears, slide, motions } = data.children[index];
    if (gears) new Gears(child, gears, slide, findController);
    for (const { keys, repeat, offset } of motions ?? []) {
      // This is handed only to the child and not listed in component.transitions, so getTransition
      // doesn't find it.
      child.addMotion(new Transition('', [new Track(child, keys)], { repeat, offset, autoPlay: true }));
    }
  }
  addTransitions(component, data);
  // The hole cuts only graphs that lie below it, so all children must be in place by now.
  if (data.hole) component.setHole(childNamed(component, data.hole));

  component.isBuilding = false;
  component.constructExtension(data);
}

/**
 * The return type `never` lets it end a `??` chain without adding undefined to the result.
 */
function missing(component: UiComponent, kind: string, name: string): never {
  throw new Error(`The layout ${component.packageItem?.url ?? component.name} has no ${kind} "${name}".`);
}

const childNamed = (component: UiComponent, name: string) =>
  component.findChild(name) ?? missing(component, 'object', name);

function addChild(parent: UiComponent, data: ObjectData, findController: ControllerLookup): UiObject {
  const child =
    data.kind === 'instance' ? createInstance(parent, data, findController) : ObjectFactory.newObject(data.kind);
  // buildComponent has already cleared this flag for an inline child. It is set again so that, for
  // example, a progress bar ignores size changes until setup_afterAdd has its values.
  child.isBuilding = true;
  child.setup_beforeAdd(data);
  // First, so that what lies on other pages is not woken only to be hidden.
  if (data.show) gate(child, data.show, findController);
  parent.addChild(child);
  child.isBuilding = false;
  child.setup_afterAdd(data);

  // For an inline component this replaces the design size that setupFrame took from its own
  // layout.
  child.designWidth = data.width ?? child.width;
  child.designHeight = data.height ?? child.height;
  const [fromX, fromY] = data.from ?? [0, 0];
  const [holdX, holdY] = data.hold ?? [0, 0];
  // The point `hold` of the child goes to the point `from` of the parent, plus x and y. In a
  // parent 400 wide, from 0.5, x 10, hold 0.5, anchor 0 and width 100 give 200 + 10 - 50 = 160, so
  // the child's middle lies at 210.
  child.setPosition(
    parent.width * fromX + (data.x ?? 0) + child.designWidth * (child.anchorX - holdX),
    parent.height * fromY + (data.y ?? 0) + child.designHeight * (child.anchorY - holdY),
  );
  return child;
}

function createInstance(parent: UiComponent, data: InstanceData, findController: ControllerLookup): UiComponent {
  const { source } = data;
  // A component from a package doesn't get the controller lookup; only an inline one can use the
  // controllers around it.
  if (typeof source === 'string')
    return ObjectFactory.createObject(source, data.userData) ?? missing(parent, 'component', source);

  const component = ObjectFactory.newComponent(source.kind);
  component.name = data.name ?? '';
  buildComponent(component, source, findController);
  return component;
}

function tie(parent: UiComponent, owner: UiObject, data: RelationData): Relation {
  return new Relation(owner, data.target ? childNamed(parent, data.target) : parent, data);
}

/** The relations that keep a child where its placement says, and those that it names. */
function addRelations(relations: Relation[], parent: UiComponent, child: UiObject, data: ObjectData): void {
  const { from, hold } = data;
  if (hold) {
    // The same factor by which addChild shifts the child for its width: anchor 0 and hold 0.5 give
    // -0.5.
    addShare(relations, child, child, 'width', 'x', child.anchorX - hold[0]);
    addShare(relations, child, child, 'height', 'y', child.anchorY - hold[1]);
  }
  if (from) {
    addShare(relations, child, parent, 'width', 'x', from[0]);
    addShare(relations, child, parent, 'height', 'y', from[1]);
  }
  // Only the presence of the inset counts here; its amount is not read.
  if (data.widthInset !== undefined) addShare(relations, child, parent, 'width', 'width', 1);
  if (data.heightInset !== undefined) addShare(relations, child, parent, 'height', 'height', 1);
  for (const relation of data.relations ?? []) relations.push(tie(parent, child, relation));
}

function addShare(
  relations: Relation[],
  owner: UiObject,
  target: UiObject,
  follows: RelationData['follows'],
  moves: RelationData['moves'],
  factor: number,
): void {
  // A factor of 0 would move nothing, as when hold equals the anchor.
  if (factor !== 0) relations.push(new Relation(owner, target, { follows, moves, factor }));
}

function addTransitions(component: UiComponent, data: ComponentData): void {
  // One Offset for each object, shared by the tracks of all transitions of this component that act
  // on it.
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
