import { ACTOR_COMPONENT_TYPE } from '@/config/Const';
import type { ActorComponentData } from '@/config/maps/ActorResData';
import type { Size } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import { Asset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import type { Actor } from './Actor';
import type { ActorPool, Delivery } from './pools/ActorPool';
import { ActorPrefabPool } from './pools/ActorPrefabPool';
import { ActorSkeletonPool } from './pools/ActorSkeletonPool';
import { ActorSpritePool } from './pools/ActorSpritePool';

/** One thing that the node borrows while it is shown. */
interface Loan {
  pool: ActorPool;
  ask(deliver: Delivery): void;
  /** Settles whose size counts, the content's or the node's. */
  fit?(content: Node): void;
  isLoading?: boolean;
  hasFailed?: boolean;
  content?: Node;
}

interface Hook {
  callback: () => void;
  /** The runs that are left; 0 or less is for good. */
  life: number;
}

/**
 * The display node of one actor. While the actor is shown it hangs under the map with content from the pools;
 * while the actor is culled it hangs nowhere and holds nothing. Content may arrive at once or frames later.
 */
export class ActorResNode extends Node {
  /** A prefab's size and anchor become the actor's. */
  bUseResourceSize = true;

  private isShown = false;
  private readonly loans: Loan[];
  private readonly installHooks = new Set<Hook>();
  private readonly uninstallHooks = new Set<Hook>();

  constructor(
    readonly actor: Actor,
    private readonly root: Node,
  ) {
    const { name, prefabUrl, components } = actor.actorResData;
    super(name);
    super.setContentSize(actor.width, actor.height);
    this.loans = prefabUrl ? [this.prefabLoan(prefabUrl)] : components.flatMap(part => this.componentLoan(part) ?? []);
  }

  /** The installed content, below which an actor finds its named children. */
  get renderNode(): Node | null {
    for (const { content } of this.loans) {
      if (content) return content;
    }
    return null;
  }

  override get active(): boolean {
    return this.isShown;
  }

  override set active(value: boolean) {
    if (value === this.isShown || !this.isValid) return;

    this.isShown = value;
    if (value) this.show();
    else this.hide();
  }

  override setContentSize(width: number | Size, height?: number): void {
    super.setContentSize(width, height);
    for (const { content } of this.loans) content?.setContentSize(width, height);
  }

  override setAnchorPoint(x: number, y: number): void {
    super.setAnchorPoint(x, y);
    for (const { content } of this.loans) content?.setAnchorPoint(x, y);
  }

  /** Runs each time content has arrived: for good, or `life` times. */
  registerInstallEndCallback(callback: () => void, life = -1): void {
    this.installHooks.add({ callback, life });
  }

  registerUninstallEndCallback(callback: () => void, life = -1): void {
    this.uninstallHooks.add({ callback, life });
  }

  override destroy(): void {
    if (!this.isValid) return;

    this.isShown = false;
    this.uninstall();
    super.destroy();
  }

  private show(): void {
    this.parent ??= this.root;
    this.zIndex = this.actor.zIndex;
    for (const loan of this.loans) {
      if (loan.isLoading || loan.content) continue;

      loan.isLoading = true;
      loan.ask(content => this.receive(loan, content));
    }
  }

  private hide(): void {
    this.removeFromParent();
    this.uninstall();
  }

  /** A battle may wait for an animation, so what fails to load gets a second try at once, and more when shown anew. */
  private receive(loan: Loan, content: Node | null): void {
    loan.isLoading = false;
    if (!content) {
      const mayRetry = this.isShown && !loan.hasFailed;
      loan.hasFailed = true;
      if (mayRetry) this.show();
      return;
    }
    if (!this.isShown) {
      loan.pool.put(content);
      return;
    }

    content.name = this.name;
    content.setPosition(0, 0, 0);
    loan.fit?.(content);
    loan.content = content;
    content.parent = this;
    runHooks(this.installHooks);
  }

  private uninstall(): void {
    for (const loan of this.loans) {
      if (loan.content) loan.pool.put(loan.content);
      loan.content = undefined;
    }
    runHooks(this.uninstallHooks);
  }

  private prefabLoan(url: string): Loan {
    preload(url);
    const pool = ActorPrefabPool.ins;
    const fit = (content: Node) => {
      if (!this.bUseResourceSize) return;

      copyShape(content, this);
      this.actor.setDirty();
    };
    return { pool, fit, ask: deliver => pool.get(url, deliver) };
  }

  private componentLoan({ type, data }: ActorComponentData): Loan | undefined {
    if (type === ACTOR_COMPONENT_TYPE.SPRITE) {
      preload(data.url);
      if (data.maskUrl) preload(data.maskUrl);
      const pool = ActorSpritePool.ins;
      return {
        pool,
        ask: deliver => pool.get(data.type, data.url, this.width, this.height, data.maskUrl, deliver),
        fit: content => copyShape(this, content),
      };
    }
    if (type === ACTOR_COMPONENT_TYPE.SKELETON) {
      preload(data.url);
      const pool = ActorSkeletonPool.ins;
      return { pool, ask: deliver => pool.get(data.url, data.skinIndex, data.animation, deliver) };
    }
    log.error('something wrong!!!');
    return undefined;
  }
}

function preload(url: string): void {
  if (!resources.get(url, Asset)) resources.preload(url);
}

function copyShape(from: Node, to: Node): void {
  to.setContentSize(from.width, from.height);
  to.setAnchorPoint(from.anchorX, from.anchorY);
}

function runHooks(hooks: Set<Hook>): void {
  for (const hook of hooks) {
    if (hook.life > 0 && --hook.life === 0) hooks.delete(hook);
    hook.callback();
  }
}
