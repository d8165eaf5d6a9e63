/*
 * Turns the kinds of package data into new UI objects. Leaves and plain components come from two
 * tables of constructors, while `createObject` starts from an address, prefers the class bound to
 * it and then has the component construct itself. Bindings are shared by the whole program and are
 * read at creation, so a class must be bound before its first object is made.
 */
import { GLabel } from './components/GLabel';
import { GProgressBar } from './components/GProgressBar';
import { UiButton } from './components/UiButton';
import { UiComboBox } from './components/UiComboBox';
import { UiComponent } from './components/UiComponent';
import { UiGroup } from './components/UiGroup';
import { UiList } from './components/UiList';
import { UiMovieClip } from './components/UiMovieClip';
import { GGraph } from './objects/GGraph';
import { UiAnimation } from './objects/UiAnimation';
import { UiImage } from './objects/UiImage';
import { UiLoader } from './objects/UiLoader';
import type { UiObject } from './objects/UiObject';
import type { ComponentKind, ObjectData } from './packageData';
import { GRichTextField } from './text/GRichTextField';
import { GTextInput } from './text/GTextInput';
import { UiText } from './text/UiText';
import { UiPackage } from './UiPackage';

/**
 * Takes no constructor arguments, because `createObject` hands over the item and the user data
 * through fields afterwards.
 */
export type ComponentClass = new () => UiComponent;
type LeafKind = Exclude<ObjectData['kind'], 'instance'>;

/**
 * The Record type demands an entry for every leaf kind, so a kind added to the data without one
 * here fails to compile.
 */
const LEAVES: Record<LeafKind, () => UiObject> = {
  image: () => new UiImage(),
  loader: () => new UiLoader(),
  text: () => new UiText(),
  richText: () => new GRichTextField(),
  input: () => new GTextInput(),
  graph: () => new GGraph(),
  skeleton: () => new UiAnimation(),
  effect: () => new UiAnimation(),
};

const COMPONENTS: Record<ComponentKind, () => UiComponent> = {
  component: () => new UiComponent(),
  group: () => new UiGroup(),
  label: () => new GLabel(),
  button: () => new UiButton(),
  comboBox: () => new UiComboBox(),
  progressBar: () => new GProgressBar(),
  list: () => new UiList(),
  movieClip: () => new UiMovieClip(),
};

/** Makes UI objects, as the program's own class where one is bound to the address. */
export class ObjectFactory {
  private static readonly extensions = new Map<string, ComponentClass>();

  /**
   * Until classes are bound again, `createObject` falls back to the plain class of the component's
   * kind.
   */
  static reset(): void {
    this.extensions.clear();
  }

  /**
   * Binding the same address again replaces the earlier class. Objects that already exist keep
   * theirs.
   */
  static setExtension(url: string, componentClass: ComponentClass): void {
    this.extensions.set(url, componentClass);
  }

  static getExtension(url: string): ComponentClass | undefined {
    return this.extensions.get(url);
  }

  /** Builds the component at an address; nothing when its package is not loaded. */
  static createObject(url: string, userData?: string): UiComponent | undefined {
    const item = UiPackage.getItemByUrl(url);
    if (!item) return undefined;
    // The address is matched as exact text, so it must be written just as it was when bound.
    const Extension = this.extensions.get(url);
    const component = Extension ? new Extension() : this.newComponent(item.data.kind);
    component.packageItem = item;
    // A view reads its context from this while it is built.
    component.userData = userData;
    component.constructFromResource();
    return component;
  }

  /**
   * Leaves have no address here, so bound classes play no part.
   */
  static newObject(kind: LeafKind): UiObject {
    return LEAVES[kind]();
  }

  /**
   * Gives a bare component: bound classes are not consulted, and no package item is set.
   */
  static newComponent(kind: ComponentKind): UiComponent {
    return COMPONENTS[kind]();
  }
}
