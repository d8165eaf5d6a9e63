/*
 * Gives actor tests a battle that runs headless and moves only when told to. The yard is the
 * controller of the actors added to it and answers their requests for paths and points. Battle
 * time and world time are separate: tick advances the battle clock and updates the actors, while
 * run also steps the world after each tick. Figure is an actor whose content and behaviour tree
 * come from the test.
 */
import { Actor } from '@/battle/actor/Actor';
import { ActorResNode } from '@/battle/actor/ActorResNode';
import type { Battle } from '@/battle/actor/Battle';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import type { Point } from '@/battle/actor/Point';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { GAME_LAYER } from '@/config/Const';
import { type ActorResData, prefabResData } from '@/config/maps/ActorResData';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Node } from '@/engine/Node';
import { bootActors } from '../../tools/headless/Crowd';

export const MONSTER = 'game/monster/monster-bamboo';

/** The least of a battle: open ground, and a clock for the actors on it. */
export class Yard implements Battle {
  timeScale = 1;
  /** While this is set, no file can be read. */
  isOffline = false;
  readonly root = new Node('map');
  readonly actors = new Set<Actor>();
  readonly points: Record<string, Point> = {};
  /** Every walk leads over these. */
  detour: Point[] = [];
  plannedPaths = 0;
  private time = 0;

  /**
   * The reader checks isOffline at each read, so a test can switch it midway. A world passed in
   * brings its own reader, which this yard's flag does not reach.
   */
  constructor(readonly world = new HeadlessWorld({ readFile: file => this.read(file) }).start(bootActors)) {
    director.scene.addChild(this.root);
  }

  add<Kind extends Actor>(actor: Kind): Kind {
    // The controller and layer are set before init and loading, so both can already use them.
    actor.controller = this;
    actor.layer = GAME_LAYER.MAIN_GAME;
    actor.init();
    actor.tryLoadRes();
    actor.tryUpdate(this.time);
    this.actors.add(actor);
    return actor;
  }

  figure(content: string | ActorResData = MONSTER, tree?: (figure: Figure) => BTNode): Figure {
    return this.add(
      new Figure(this.root, typeof content === 'string' ? prefabResData('figure', content) : content, tree),
    );
  }

  addEffect(param: EffectParam): LifeEffect {
    const effect = new LifeEffect('effect', 'effect', this.root);
    // Has to come before add, which already initialises the effect and starts its loading.
    effect.setParam(param);
    this.add(effect).active = true;
    return effect;
  }

  /** Makes an actor active and waits for its content. */
  async show<Kind extends Actor>(actor: Kind): Promise<Kind> {
    actor.active = true;
    await this.world.settle();
    return actor;
  }

  /** One frame of so many battle seconds. */
  tick(dt: number): void {
    this.time += dt;
    // An update may call unmapActor, and a Set allows deletion during its iteration. Validity is
    // checked as each actor's turn comes, since an earlier one may have ended it in this same
    // frame.
    for (const actor of this.actors) {
      if (actor.bCallerValid) actor.tryUpdate(this.time);
    }
  }

  /** So many real seconds, frame by frame. */
  run(seconds: number): void {
    // run(0.5) makes 30 frames. With a timeScale of 2 each adds 2/60, so the battle advances one
    // second while the world makes its 30 steps.
    for (let frame = 0; frame < Math.round(seconds * 60); frame++) {
      this.tick(this.timeScale / 60);
      this.world.step();
    }
  }

  findPath(from: Point, to: Point): Point[] {
    this.plannedPaths += 1;
    // Without a detour the path is just the start and the goal.
    return [from, ...this.detour, to];
  }

  getPathPointData(name: string): Point | undefined {
    return this.points[name];
  }

  unmapActor(actor: Actor): void {
    this.actors.delete(actor);
  }

  private read(file: string): Uint8Array {
    if (this.isOffline) throw new Error('offline');
    return readBuiltFile(file);
  }
}

/** An actor with whatever content and tree a test gives it. */
export class Figure extends Actor {
  dir: Point | null = null;
  SPEED = 100;
  installs = 0;

  constructor(
    parent: Node,
    content: ActorResData,
    private readonly tree?: (figure: Figure) => BTNode,
  ) {
    super(content.name, 'MONSTER', 'figure', parent);
    this.actorResData = content;
  }

  override get moveSpeed(): number {
    return this.SPEED;
  }

  loadBaseData(): void {}

  createAITree(): void {
    this.root = this.tree?.(this) ?? null;
  }

  loadRes(): void {
    const node = new ActorResNode(this, this.parent);
    this.setSkeletonUrl(node, node.name, () => {
      this.installs += 1;
    });
    this.setResNode(node);
  }

  playIdleAnim(): void {
    this.setAnimation('idle');
  }
}

/**
 * Rounds to thousandths. Adding 0 turns -0 into 0, which toEqual would tell apart: -0.0002 rounds
 * to -0 first.
 */
export const placeOf = ({ x, y }: Point) => [Math.round(x * 1000) / 1000 + 0, Math.round(y * 1000) / 1000 + 0];
