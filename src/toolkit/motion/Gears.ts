import type { UiObject } from '../objects/UiObject';
import type { BaseObjectData, Values } from '../packageData';
import type { Controller } from './Controller';
import { Offset } from './Offset';
import { copyProp, NUMBER_PROPS, type PropId, STEP_PROPS } from './props';
import { Slide } from './Slide';

interface Gear {
  controller: Controller;
  pages: Map<string, Values>;
}

/** Keeps an object as the pages of its controllers want it. What code sets on a page is kept for that page. */
export class Gears {
  private readonly gates: { controller: Controller; pages: string[] }[] = [];
  private readonly gears: Gear[] = [];
  private readonly driven: PropId[];
  private readonly offset: Offset | Slide;
  /** The values for pages that name none. */
  private readonly own: Values;
  /** By property: the values that it was last taken from. */
  private readonly sources = new Map<PropId, Values>();
  private applied: Values;

  constructor(
    private readonly object: UiObject,
    data: BaseObjectData,
    findController: (name: string) => Controller,
  ) {
    for (const [name, pages] of Object.entries(data.show ?? {})) {
      this.gates.push({ controller: findController(name), pages });
    }
    for (const [name, looks] of Object.entries(data.gears ?? {})) {
      const pages = new Map(Object.entries(looks).map(([page, values]) => [page, { ...values }]));
      this.gears.push({ controller: findController(name), pages });
    }
    const looks = this.gears.flatMap(gear => [...gear.pages.values()]);
    this.driven = [...NUMBER_PROPS, ...STEP_PROPS].filter(id => looks.some(values => id in values));
    const offset = new Offset(object);
    this.offset = data.slide ? new Slide(offset, data.slide) : offset;
    // Most objects are only shown and hidden.
    this.own = this.driven.length > 0 ? object.getProps() : {};
    this.applied = { ...this.own };

    const controllers = new Set([...this.gates, ...this.gears].map(({ controller }) => controller));
    for (const controller of controllers) controller.onChange(() => this.apply());
    this.apply();
  }

  private apply(): void {
    if (this.object.isDisposed) return;
    if (this.driven.length > 0) this.applyLooks();
    this.object.shownByPage = this.gates.every(({ controller, pages }) => pages.includes(controller.selectedPage));
  }

  private applyLooks(): void {
    const current = this.object.getProps();
    const wanted: Values = {};
    for (const id of this.driven) {
      if (current[id] !== this.applied[id]) copyProp(id, current, this.sources.get(id) ?? this.own);
      const source = this.sourceOf(id);
      this.sources.set(id, source);
      copyProp(id, source, wanted);
    }
    this.object.setProps(wanted);
    this.offset.set(wanted.dx, wanted.dy);
    this.applied = this.object.getProps();
  }

  /** Where two controllers set one property, the later one wins. */
  private sourceOf(id: PropId): Values {
    const looks = this.gears.map(({ controller, pages }) => pages.get(controller.selectedPage));
    return looks.findLast(values => values && id in values) ?? this.own;
  }
}
