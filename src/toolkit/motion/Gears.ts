import type { UiObject } from '../objects/UiObject';
import type { Values } from '../packageData';
import type { Controller } from './Controller';
import { Offset } from './Offset';
import { copyProp, NUMBER_PROPS, type PropId, STEP_PROPS } from './props';
import { Slide } from './Slide';

type ControllerLookup = (name: string) => Controller;

interface Gear {
  controller: Controller;
  pages: Map<string, Values>;
}

const PROPS = [...NUMBER_PROPS, ...STEP_PROPS];

/** Shows an object only on the pages that its layout names. */
export function gate(object: UiObject, show: Record<string, string[]>, findController: ControllerLookup): void {
  const gates = Object.entries(show).map(([name, pages]) => ({ controller: findController(name), pages }));
  const apply = () => {
    if (object.isDisposed) return;
    object.shownByPage = gates.every(({ controller, pages }) => pages.includes(controller.selectedPage));
  };
  for (const { controller } of gates) controller.onChange(apply);
  apply();
}

/** Keeps an object as the pages of its controllers want it. What code sets on a page is kept for that page. */
export class Gears {
  private readonly gears: Gear[];
  private readonly driven: PropId[];
  private readonly offset: Offset | Slide;
  /** The values for pages that name none. */
  private readonly own: Values;
  /** By property: the values that it was last taken from. */
  private readonly sources = new Map<PropId, Values>();
  private applied: Values;

  constructor(
    private readonly object: UiObject,
    looks: Record<string, Record<string, Values>>,
    slide: number | undefined,
    findController: ControllerLookup,
  ) {
    this.gears = Object.entries(looks).map(([name, pages]) => ({
      controller: findController(name),
      pages: new Map(Object.entries(pages).map(([page, values]) => [page, { ...values }])),
    }));
    const all = Object.values(looks).flatMap(pages => Object.values(pages));
    this.driven = PROPS.filter(id => all.some(values => id in values));
    const offset = new Offset(object);
    this.offset = slide ? new Slide(offset, slide) : offset;
    this.own = object.getProps();
    this.applied = { ...this.own };

    for (const { controller } of this.gears) controller.onChange(() => this.apply());
    this.apply();
  }

  private apply(): void {
    if (this.object.isDisposed) return;
    const current = this.object.getProps();
    const looks = this.gears.map(({ controller, pages }) => pages.get(controller.selectedPage));
    const wanted: Values = {};
    for (const id of this.driven) {
      if (current[id] !== this.applied[id]) copyProp(id, current, this.sources.get(id) ?? this.own);
      // Where two controllers set one property, the later one wins.
      const source = looks.findLast(values => values && id in values) ?? this.own;
      this.sources.set(id, source);
      copyProp(id, source, wanted);
    }
    this.object.setProps(wanted);
    this.offset.set(wanted.dx, wanted.dy);
    this.applied = this.object.getProps();
  }
}
