import { boot } from '@/app/boot';
import { FRAME_SECONDS } from '@/engine/director';
import type { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import type { Fields, Host } from '@/host/Host';
import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import type { PanelName, PanelNamed, WithContext } from '@/ui/viewTypes';
import { findObject, isShown, objectsAt, reach, type Target, textsOf, toScreen } from './findObjects';

/** The game logs these below the error level, but each is a fault. */
const GRAVE_WARNING =
  /has error|has exception|ViewBase\._loadResource|loadPackage error|Class not found|view class not found/;

const DRAG_FRAMES = 12;

/** A running game without a screen, played by touches on a clock that moves only when it is stepped. */
export class Game {
  host: Host | null = null;
  /** Every command that the game has sent to its host. */
  readonly requests: { cmd: string; data?: Fields }[] = [];
  private wasLaunched = false;

  constructor(
    readonly world: HeadlessWorld,
    private readonly options: { guides: boolean; firstScreen: boolean },
  ) {}

  /** All that has gone wrong so far: logged errors, caught exceptions and members missing from a layout. */
  get errors(): string[] {
    const faults = this.world.logs.filter(
      ({ level, text }) => level === 'error' || (level === 'warn' && GRAVE_WARNING.test(text)),
    );
    return faults.map(({ text }) => text);
  }

  get warnings(): string[] {
    return this.world.logs.filter(({ level }) => level === 'warn').map(({ text }) => text);
  }

  /** The names of the open panels, the top-most last. */
  get panels(): string[] {
    return ViewManager.getPanels().map(panel => panel.viewName);
  }

  /** Starts as a fresh page does, and returns as soon as the loading panel is there. */
  async launch(): Promise<void> {
    this.wasLaunched = true;
    this.world.start(boot);
    await this.until(() => ViewManager.bInited);
    if (!this.options.guides) GuideManager.disableGuide();
  }

  /** Gives the game a moment to save, then starts it anew from what it has stored. */
  async restart(): Promise<void> {
    if (this.wasLaunched) this.step(0.1);
    await this.launch();
    await this.finishLoading();
  }

  async finishLoading(): Promise<void> {
    await this.until(() => {
      ViewManager.getPanelByViewName('PanelAnnounceMent')?.close(true);
      return !ViewManager.isPanelOpening('PanelLoading');
    }, 60);
    await this.rest();
    if (!this.options.firstScreen) ViewManager.closeAllPanels(true);
  }

  /** Lets that much time pass, frame by frame. Loads end on the way; promises, such as a host's, need `until`. */
  step(seconds = FRAME_SECONDS): void {
    this.world.advance(seconds);
  }

  /** Steps until the predicate holds, and fails when that takes longer than `seconds` of the game's time. */
  async until(predicate: () => unknown, seconds = 30): Promise<void> {
    for (let frame = 0; !predicate(); frame++) {
      if (frame * FRAME_SECONDS > seconds) {
        throw new Error(
          `Waited ${seconds} s in vain for ${predicate}\nPanels: ${this.panels}\n${this.errors.join('\n')}`,
        );
      }
      this.world.step();
      await this.world.settle();
    }
  }

  /** Waits until every panel stands, long enough to be seen, and none is closing. */
  rest(): Promise<void> {
    return this.until(() => ViewManager.getPanels().every(panel => panel.appearance.isSeen && !panel.bClosing));
  }

  /** Opens a panel and waits until it has finished opening. */
  open<Name extends PanelName>(name: Name, ...context: WithContext<Name>): Promise<PanelNamed<Name>>;
  async open(name: string, context?: object | null): Promise<unknown> {
    const panel = ViewManager.createPanel(name, context);
    if (!panel) throw new Error(`No panel is registered as ${name}.`);
    ViewManager.openPanel(panel);
    await this.rest();
    return panel;
  }

  /** The top-most open panel of that name. */
  panel<Name extends PanelName>(name: Name): PanelNamed<Name> {
    const [panel] = ViewManager.findPanel(name).slice(-1);
    if (!panel) throw new Error(`${name} is not open, but: ${this.panels}`);
    return panel;
  }

  /** The top-most shown object at a path of names and list indexes, such as "PanelShop/CC_list/0/CC_buttonBuy". */
  find(target: Target): UiObject {
    return findObject(target);
  }

  isShown(path: string): boolean {
    return objectsAt(path).some(isShown);
  }

  /** All texts that show in the target, or on the whole screen. */
  texts(target?: Target): string[] {
    return textsOf(target);
  }

  /** Touches the middle of the target, which must be shown and uncovered, once a person would have seen it there. */
  async tap(target: Target): Promise<void> {
    await this.tapAt(reach(target));
  }

  /** Touches a point in design units from the upper left of the screen. */
  async tapAt(point: Point): Promise<void> {
    await this.until(() => UiRoot.inst.inputProcessor.isAwaited(point));
    this.touch(point);
    this.step();
    await this.rest();
  }

  /** The same touch, while no time passes. */
  touch(point: Point): void {
    this.world.tap(toScreen(point));
  }

  /** Moves a finger from the middle of the target by that many design units, y down. */
  drag(target: Target, dx: number, dy: number): void {
    const start = reach(target);
    for (let frame = 0; frame < 60 && !UiRoot.inst.inputProcessor.isAwaited(start); frame++) this.step();
    this.dragBetween(start, { x: start.x + dx, y: start.y + dy });
  }

  dragBetween(from: Point, to: Point): void {
    const pointAt = (share: number) => toScreen(new Vec2(from.x, from.y).lerp(to, share));
    this.world.touch('start', pointAt(0));
    for (let frame = 1; frame <= DRAG_FRAMES; frame++) {
      this.world.touch('move', pointAt(frame / DRAG_FRAMES));
      this.step();
    }
    this.world.touch('end', pointAt(1));
    this.step();
  }

  /** Taps a text input and types into it. */
  async type(target: Target, text: string): Promise<void> {
    await this.tap(target);
    this.world.typeText(text);
  }

  /** Turns the device, or changes the window: pixels. */
  resize(width: number, height: number): void {
    screen.resize(width, height);
  }
}
