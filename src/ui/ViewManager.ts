/*
 * Sets up the user interface and runs the panels on it. The screen size and the configuration give
 * a resolution, from which the canvas, the root, the layers and the loaded panels are laid out
 * again whenever the screen or the adapter mode changes. Layers are made when first asked for, and
 * a panel is open for as long as it is a child of one; no separate list of panels is kept, so
 * every search walks the layers. init must run first, since the sizes and the canvas exist only
 * after it.
 */
import { director } from '@/engine/director';
import { Vec3 } from '@/engine/math/Vec3';
import { screen } from '@/engine/screen';
import { world } from '@/engine/world';
import { BaseMsg } from '@/foundation/BaseMsg';
import { ResolutionAdapterMode } from '@/foundation/GlobalBase';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiViewLayer } from './FguiViewLayer';
import type { SceneBase } from './scene/SceneBase';
import { type SceneCallback, switchScene } from './scene/switchScene';
import { fitResolution, type Resolution, type ResolutionConfig } from './screen/resolution';
import { UiCanvas } from './screen/UiCanvas';
import { type ViewClass, ViewRegistry } from './ViewRegistry';
import type { PanelBase, PanelCallback } from './view/PanelBase';
import type { PanelName, PanelNamed, WithContext } from './viewTypes';

/**
 * What may follow the context when a panel is opened by name, or the panel itself when an instance
 * is given.
 */
type OpenOptions<Panel> = [onOpened?: PanelCallback<Panel>, bImmediate?: boolean, onBeforeOpen?: PanelCallback<Panel>];

const SCREEN_EDGE = 'SCREEN_EDGE';

/** Owns the user interface: the screen's design size, the layers and the panels on them. */
export class ViewManager extends ViewRegistry {
  static resolutionConfig: ResolutionConfig;
  /**
   * View names that getTopPanel passes over; init empties the set.
   */
  static readonly ignoreTopPanels = new Set<string>();
  private static fguiCanvas: UiCanvas;
  private static resolution: Resolution;
  /**
   * Filled by getLayerRoot in order of first use, which need not be the drawing order;
   * getLayerRoots sorts for that reason.
   */
  private static readonly layerRoots = new Map<FguiViewLayer, UiComponent>();
  private static buttonClickSoundHandler: (() => void) | null = null;

  static get bInited(): boolean {
    return UiRoot.current !== undefined;
  }

  /** Of the design area in which panels are laid out. */
  static get width(): number {
    return this.resolution.width;
  }

  static get height(): number {
    return this.resolution.height;
  }

  /** Of the whole screen, in design units. */
  static get fullWidth(): number {
    return this.resolution.fullWidth;
  }

  static get fullHeight(): number {
    return this.resolution.fullHeight;
  }

  static init(resolutionConfig: ResolutionConfig): void {
    this.layerRoots.clear();
    this.ignoreTopPanels.clear();
    this.allEventHandlers.clear();
    // A copy, so that setResulationAdapterMode does not change the caller's object.
    this.resolutionConfig = { ...resolutionConfig };
    this.fguiCanvas = new UiCanvas();
    UiRoot.create(this.fguiCanvas.node);
    // Needs the canvas and the root made just above.
    this.updateResulation();

    screen.on('canvas-resize', () => this.updateResulation());
  }

  static updateResulation(): void {
    // Comes first, because the width and height getters used by all later steps read it.
    this.resolution = fitResolution(this.resolutionConfig, screen.frameSize.width, screen.frameSize.height);
    this.fguiCanvas.resize(this.resolution);
    UiRoot.inst.setSize(this.fullWidth, this.fullHeight);

    for (const panel of this.getPanels()) {
      // A panel that is still loading is passed over.
      if (panel.isResourceLoaded()) layOut(panel);
    }
    for (const root of this.layerRoots.values()) this.centre(root);
    this.updateScreenEdge();
    // Sent last, so that listeners find the new sizes and layout in place.
    MsgHandler.sendMsg(BaseMsg.VIEW_MANAGER_RESULATION_CHANGED);
  }

  static setResulationAdapterMode(mode: ResolutionAdapterMode): void {
    // An unchanged mode costs no new layout and sends no message.
    if (mode === this.resolutionConfig.adapterMode) return;
    this.resolutionConfig.adapterMode = mode;
    this.updateResulation();
  }

  /**
   * Shifts a point from the design area to the full screen by half the difference in size. With a
   * full width of 1600 and a design width of 1280, x = 100 becomes 260.
   */
  static convertAdapterPosToFullPos({ x, y, z = 0 }: { x: number; y: number; z?: number }): Vec3 {
    return new Vec3(x + (this.fullWidth - this.width) / 2, y + (this.fullHeight - this.height) / 2, z);
  }

  /** Switches the scene and binds its view. The user interface, with its open panels, moves along. */
  static enterScene(scene: string | SceneBase, onLoaded?: SceneCallback | null, onSwitch?: () => void): void {
    const name = typeof scene === 'string' ? scene : scene.viewName;
    const viewClass = this.sceneName_2_sceneViewClass.get(name);
    // Runs on failure as well: without a loaded scene no view is bound, but onLoaded still gets
    // the error. A name with no registered class loads its scene without a view, while a given
    // SceneBase is bound itself.
    const bindView: SceneCallback = (error, loaded) => {
      if (loaded) {
        const sceneView = typeof scene === 'string' ? viewClass && new viewClass() : scene;
        sceneView?.bindScene(loaded);
        this.fguiCanvas.disableRivalCameras(loaded);
      }
      onLoaded?.(error, loaded);
    };
    switchScene(name, bindView, onSwitch);
  }

  /** While it is hidden, the whole user interface stands still and hears no touch. */
  static setCanvasShown(isShown: boolean): void {
    this.fguiCanvas.node.active = isShown;
  }

  /** Sizes the pages of the atlas from which all text is drawn, in pixels. */
  static setLabelLetterFontSize(width: number, height: number): void {
    world.display?.setGlyphPageSize(width, height);
  }

  static isSceneRunning(sceneName: string): boolean {
    const isRunning = director.scene.name === sceneName;
    log.log('isSceneRunning', sceneName, isRunning);
    return isRunning;
  }

  /**
   * Returns null if the layer does not exist and either bNotCreate is set or there is no root yet.
   */
  static getLayerRoot(layer: FguiViewLayer, bNotCreate = false): UiComponent | null {
    const existing = this.layerRoots.get(layer) ?? null;
    if (existing || bNotCreate || !UiRoot.current) return existing;

    const root = new UiComponent();
    root.name = FguiViewLayer[layer];
    // Follows the enum's order with gaps of 100: bottom (0) gets 1100, tip (3) gets 1400 and
    // screenEdge (8) gets 1900. Reordering the enum therefore changes what covers what.
    root.sortingOrder = 100 * (layer + 11);
    this.centre(root);
    this.layerRoots.set(layer, root);
    UiRoot.current.addChild(root);
    return root;
  }

  /** The top layer first. */
  static getLayerRoots(): UiComponent[] {
    return [...this.layerRoots.values()].sort((first, second) => second.sortingOrder - first.sortingOrder);
  }

  static isLayerRoot(object?: UiObject): boolean {
    return this.getLayerRoots().some(root => root === object);
  }

  /** Returns the panel at once; it opens as soon as its package is loaded. */
  static openPanel<Name extends PanelName>(
    viewName: Name,
    ...rest: WithContext<Name, OpenOptions<PanelNamed<Name>>>
  ): PanelNamed<Name> | null;
  static openPanel<Panel extends PanelBase>(panel: Panel, ...rest: OpenOptions<Panel>): Panel | null;
  static openPanel(target: string | PanelBase, ...rest: unknown[]): unknown {
    const isNamed = typeof target === 'string';
    // shift() takes the context off the front, so that for both overloads the rest starts with
    // onOpened.
    const context = isNamed ? rest.shift() : null;
    const panel = isNamed ? this.makePanel('openPanel', target, typeof context === 'object' ? context : null) : target;
    const root = panel && this.getLayerRoot(panel.getFguiViewLayer());
    // Null means that the name is not registered, which is logged, or that there is no root to
    // hold the layer.
    if (!panel || !root) return null;

    const [onOpened, bImmediate, onBeforeOpen] = rest;
    // The panel joins its layer before it opens, so searches find it even while it is loading.
    root.addChild(panel);
    panel.open(Boolean(bImmediate), asCallback(onOpened), asCallback(onBeforeOpen));
    return panel;
  }

  /** Every open panel of the class, the top layer first. */
  static findPanel<Name extends string>(viewName: Name): PanelNamed<Name>[];
  static findPanel<Panel extends PanelBase>(viewClass: ViewClass<Panel>): Panel[];
  static findPanel(kind: string | ViewClass<PanelBase>): unknown[] {
    return this.panelsOfKind(kind);
  }

  /** In drawing order: the top-most panel is the last. */
  static getPanels(): PanelBase[] {
    // Reverses the layers only; within a layer the panels keep the order of its children.
    return this.getLayerRoots().reverse().flatMap(panelsOn);
  }

  static getPanelByViewName<Name extends string>(viewName: Name): PanelNamed<Name> | null;
  static getPanelByViewName(viewName: string): unknown {
    // Goes through the layers from the top, but within one layer the earliest child wins. The name
    // must match exactly, whereas findPanel also accepts subclasses.
    const panels = this.getLayerRoots().flatMap(panelsOn);
    return panels.find(panel => panel.viewName === viewName) ?? null;
  }

  static isPanelOpening(viewName: string): boolean {
    // True for any panel on a layer, including one that is still loading or is closing.
    return this.getPanelByViewName(viewName) !== null;
  }

  static getTopPanel(): PanelBase | null {
    return this.getPanels().findLast(panel => !this.ignoreTopPanels.has(panel.viewName)) ?? null;
  }

  static getTopPanelViewName(): string | null {
    return this.getTopPanel()?.viewName ?? null;
  }

  static addIgnoreTopPanel(viewName: string): void {
    this.ignoreTopPanels.add(viewName);
  }

  static closePanel(kind: string | ViewClass<PanelBase>, bImmediate = false): void {
    // panelsOfKind returns a new array, so panels may leave their layer while the loop runs.
    for (const panel of this.panelsOfKind(kind)) panel.close(bImmediate);
  }

  static closeAllPanels(bImmediate = false): void {
    this.closeAllPanelsFliter([], bImmediate);
  }

  static closeAllPanelsFliter(keptViewNames: readonly string[], bImmediate = false): void {
    for (const panel of this.getPanels()) {
      if (!keptViewNames.includes(panel.viewName)) panel.close(bImmediate);
    }
  }

  /** Hides what lies under a covering panel. One that is loading or closing neither hides nor is hidden. */
  static refreshPanelVisible(): void {
    let isVisible = true;
    // Walks from the top down. With A, B and C from bottom to top and B covering, C and B are
    // shown and A is hidden: the flag changes only after the covering panel itself has been
    // handled.
    for (const panel of this.getPanels().reverse()) {
      if (panel.bClosing || !panel.isResourceLoaded()) continue;
      if (isVisible) panel.show();
      else panel.hide();
      if (panel.isHideAllBottomPanel()) isVisible = false;
    }
  }

  static setButtonClickSoundHandler(handler: (() => void) | null): void {
    this.buttonClickSoundHandler = handler;
  }

  static triggerButtonClickSound(): void {
    this.buttonClickSoundHandler?.();
  }

  private static panelsOfKind(kind: string | ViewClass<PanelBase>): PanelBase[] {
    // A name is turned into its class first, so a name and its class find the same panels,
    // including instances of subclasses.
    const viewClass = typeof kind === 'string' ? this.viewName_2_panelViewClass.get(kind) : kind;
    if (!viewClass) {
      log.warn('ViewManager.findPanel, panelViewClass not found!', kind);
      return [];
    }
    const panels = this.getLayerRoots().flatMap(panelsOn);
    return panels.filter(panel => panel instanceof viewClass);
  }

  private static centre(layerRoot: UiComponent): void {
    // Places the layer's origin at the corner of the centred design area, the same offset that
    // convertAdapterPosToFullPos adds.
    layerRoot.setPosition((this.fullWidth - this.width) / 2, (this.fullHeight - this.height) / 2);
  }

  /** Makes, refits or removes the view that covers the screen around the design area. */
  private static updateScreenEdge(): void {
    const { adapterMode, edgeViewUrl } = this.resolutionConfig;
    const isWanted = adapterMode === ResolutionAdapterMode.edge;
    // When no edge is wanted, the layer is only looked up, not made just to find it empty.
    const root = this.getLayerRoot(FguiViewLayer.screenEdge, !isWanted);
    const edge = root?.getChild(SCREEN_EDGE);
    const edgeClass = ObjectFactory.getExtension(edgeViewUrl);

    // An existing edge is refitted if it has a refreshEdge method and otherwise left alone. A new
    // one is added only if a class is registered for the URL, under the name by which getChild
    // finds it next time.
    if (!isWanted) edge?.dispose();
    else if (edge && 'refreshEdge' in edge && typeof edge.refreshEdge === 'function') edge.refreshEdge();
    else if (!edge && edgeClass) root?.addChild(Object.assign(new edgeClass(), { name: SCREEN_EDGE }));
  }
}

/** Tells panels by their `viewType`: their base class imports this module. */
function panelsOn(layerRoot: UiComponent): PanelBase[] {
  return layerRoot.children.filter(
    (child): child is PanelBase => 'viewType' in child && child.viewType === 'PanelBase',
  );
}

function layOut(panel: PanelBase): void {
  // One panel that throws must not keep the remaining panels and layers from being laid out.
  try {
    panel.adapterResolution();
  } catch (error) {
    log.error('ViewManager.updateResulation could not lay out', panel.viewName, error);
  }
}

/**
 * openPanel receives its options as unknown values; anything but a function counts as no callback.
 */
function asCallback(value: unknown): PanelCallback {
  return typeof value === 'function' ? panel => value(panel) : null;
}
