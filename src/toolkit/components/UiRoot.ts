/*
 * Sets up the state that the whole toolkit shares and puts one root component on the canvas.
 * Creation first empties what an earlier root left in the shared registries, then makes the new
 * root known through the stage, from which the static getters read it. A component on the root's
 * node passes the engine's frame time on to the stage.
 */
import { AudioSource } from '@/engine/audio/AudioSource';
import { Component } from '@/engine/Component';
import { Layers } from '@/engine/Layers';
import type { Node } from '@/engine/Node';
import { AudioClip } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { screen } from '@/engine/screen';
import { resourcePathOf } from '../address';
import { GInputProcessor } from '../input/GInputProcessor';
import { ObjectFactory } from '../ObjectFactory';
import { stage, tickStage } from '../stage';
import { UiConfig } from '../UiConfig';
import { UiPackage } from '../UiPackage';
import { UiComponent } from './UiComponent';

class StageTicker extends Component {
  override update(seconds: number): void {
    tickStage(seconds);
  }
}

/** The component that holds the whole user interface. Its coordinates are the global ones. */
export class UiRoot extends UiComponent {
  readonly inputProcessor = this.node.addComponent(GInputProcessor);
  volumeScale = 1;
  private readonly audio = this.node.addComponent(AudioSource);

  /** Starts the toolkit afresh, on a canvas node that stands in the middle of the screen. */
  static create(canvas: Node): UiRoot {
    // Objects of an earlier interface would otherwise go on being ticked by the new root.
    stage.ticking.clear();
    UiConfig.reset();
    UiPackage.reset();
    ObjectFactory.reset();

    const root = new UiRoot();
    stage.root = root;
    root.name = 'UiRoot';
    root.node.layer = Layers.UI_2D;
    root.node.addComponent(StageTicker);
    root.setSize(screen.visibleSize.width, screen.visibleSize.height);
    canvas.addChild(root.node);
    return root;
  }

  static get current(): UiRoot | undefined {
    // A disposed root counts as none, so inst throws for it just as it does before the first
    // create.
    return stage.root?.isDisposed ? undefined : stage.root;
  }

  static get inst(): UiRoot {
    if (!UiRoot.current) throw new Error('The UI root has not been created.');
    return UiRoot.current;
  }

  /** An address that leads to no sound plays nothing. */
  playOneShotSound(url: string, volumeScale = 1): void {
    const path = resourcePathOf(url);
    if (!resources.has(path)) return;
    resources.load(path, AudioClip, (_error, clip) => {
      // The root's volume is read when the clip arrives, not when the sound was asked for. Scales
      // of 0.5 and 0.5 play at 0.25.
      if (clip) this.audio.playOneShot(clip, this.volumeScale * volumeScale);
    });
  }

  protected override placeNode(): void {
    // Moves the origin from the middle of the canvas to the top left corner: a root of 1000 by 600
    // stands at (-500, 300).
    this.node.setPosition(-this.width / 2, this.height / 2);
  }
}
