import { world } from '@/engine/world';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { PanelBase } from './PanelBase';

/** The game's clock, which stands still or counts as covered for as long as it holds a tag. */
interface GameClock {
  setTimeStop(tag: string): void;
  unsetTimeStop(tag: string): void;
  setContentFullScreen(tag: string): void;
  unsetContentFullScreen(tag: string): void;
}

const NEW_MILLISECONDS = 500;

/** A panel that can stop the game's clock while it is open, and that is listed under its display name. */
export abstract class CustomPanelBase<Context extends object = object> extends PanelBase<Context> {
  /** Handed in by the registry, since the game's managers lie on a floor above. */
  static clock: GameClock;
  /** The open panels by `PANEL_NAME`. */
  static readonly views = new Map<string, CustomPanelBase[]>();

  /** The engine's milliseconds when the resource was loaded. */
  createTime = 0;
  private isListed = false;

  static get B_HAVE_VIEWS(): boolean {
    return CustomPanelBase.views.size > 0;
  }

  static isOpen(panelName: string): boolean {
    return CustomPanelBase.views.has(panelName);
  }

  abstract isTimeStop(): boolean;
  abstract isContentFullScreen(): boolean;

  isNew(): boolean {
    return world.clock.elapsed() - this.createTime < NEW_MILLISECONDS;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { clock, views } = CustomPanelBase;
    this.createTime = world.clock.elapsed();
    this.isListed = true;
    if (this.isTimeStop()) clock.setTimeStop(this.node.uuid);
    if (this.isContentFullScreen()) clock.setContentFullScreen(this.node.uuid);
    views.set(this.PANEL_NAME, [...(views.get(this.PANEL_NAME) ?? []), this]);
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_CLOSE_ALL_PANEL]: () => this.close() });
  }

  override dispose(): void {
    if (this.isListed) this.unlist();
    super.dispose();
  }

  private unlist(): void {
    const { clock, views } = CustomPanelBase;
    this.isListed = false;
    if (this.isTimeStop()) clock.unsetTimeStop(this.node.uuid);
    if (this.isContentFullScreen()) clock.unsetContentFullScreen(this.node.uuid);

    const others = views.get(this.PANEL_NAME)?.filter(panel => panel !== this) ?? [];
    if (others.length > 0) views.set(this.PANEL_NAME, others);
    else views.delete(this.PANEL_NAME);
  }
}
