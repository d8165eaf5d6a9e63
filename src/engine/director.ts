import { AudioSource } from './audio/AudioSource';
import { Emitter } from './Emitter';
import { input } from './input/input';
import type { Node } from './Node';
import { buildScene } from './prefab/instantiate';
import { Prefab } from './resources/assets';
import { resources } from './resources/resources';
import { Scene } from './Scene';
import { scheduler } from './scheduler';
import { screen } from './screen';
import { Tween } from './tween/Tween';
import { type Done, world } from './world';

/** Some rules count frames, so every screen gets the same number of them. */
export const FRAME_SECONDS = 1 / 60;

interface DirectorEvents {
  'after-update': [];
  /** The last word before drawing, where cameras follow their targets. */
  'before-draw': [];
  'after-scene-launch': [scene: Scene];
  /** The page is being hidden or closed: maybe the last chance to store anything. */
  'page-hide': [];
}

/** Runs the frames and changes the scenes. */
class Director extends Emitter<DirectorEvents> {
  scene = new Scene();
  totalFrames = 0;
  /** Shows frame rate and draw calls over the game. */
  showStats = false;
  /** While there is nothing to do but wait, every other picture is left out, and its time goes to the loading. */
  isLoading = false;
  private readonly persistent = new Set<Node>();
  loadingScene = false;
  private boot = () => {};

  /** Ends whatever ran before and calls `boot` in an empty scene. The resources' manifest must be there. */
  start(boot: () => void): void {
    this.stop();
    this.boot = boot;
    this.runScene(new Scene('start'));
    boot();
  }

  /** Starts again as a fresh page would, once the running code has ended. */
  restart(): void {
    world.clock.defer(() => this.start(this.boot));
  }

  /** Ends the game for good, once the running code has ended: an empty scene, no timers, no sound. */
  halt(): void {
    world.clock.defer(() => this.start(() => {}));
  }

  stop(): void {
    this.scene.destroy();
    this.persistent.clear();
    this.loadingScene = false;
    this.totalFrames = 0;
    this.showStats = false;
    this.isLoading = false;
    this.removeAllListeners();
    AudioSource.stopAll();
    Tween.stopAll();
    scheduler.reset();
    input.reset();
    screen.reset();
    resources.reset();
    world.clock.clearAll();
  }

  /** One frame, all but the drawing. */
  tick(): void {
    scheduler.start();
    scheduler.update(FRAME_SECONDS);
    Tween.updateAll(FRAME_SECONDS);
    scheduler.start();
    scheduler.lateUpdate(FRAME_SECONDS);
    this.announce('after-update');
    this.announce('before-draw');
    scheduler.sort();
    this.totalFrames += 1;
  }

  /** Answers false, and calls nobody, for an unknown name or while another scene loads. */
  loadScene(name: string, done?: Done<Scene>, onSwitch?: () => void): boolean {
    const path = `scene/${name}`;
    if (this.loadingScene || !resources.has(path)) {
      world.log.warn(`Scene "${name}" ${this.loadingScene ? 'must wait for the one that is loading' : 'is unknown'}`);
      return false;
    }
    this.loadingScene = true;
    resources.load(path, Prefab, (error, prefab) => {
      this.loadingScene = false;
      const scene = prefab && buildScene(name, prefab);
      if (scene) this.runScene(scene, onSwitch);
      done?.(error, scene);
    });
    return true;
  }

  /** `onSwitch` runs when the old scene has ended and the new one has not begun. */
  runScene(scene: Scene, onSwitch?: () => void): void {
    const kept = this.scene.children.filter(node => this.persistent.has(node));
    const leaving = this.scene;
    // Persistent nodes wait in a running tree, so that they never notice the change.
    const between = new Scene();
    between.launch();
    for (const node of kept) node.parent = between;
    leaving.destroy();
    this.scene = scene;
    onSwitch?.();
    scene.launch();
    for (const node of [...between.children]) node.parent = scene;
    this.emit('after-scene-launch', scene);
  }

  /** Makes the node a direct child of this scene and of all that follow. */
  addPersistentNode(node: Node): void {
    this.persistent.add(node);
    node.parent = this.scene;
  }

  isPersistent(node: Node): boolean {
    return this.persistent.has(node);
  }

  /** A listener that throws in every frame must not freeze the picture. */
  private announce(event: 'after-update' | 'before-draw'): void {
    try {
      this.emit(event);
    } catch (error) {
      world.reportError(error);
    }
  }
}

export const director = new Director();
