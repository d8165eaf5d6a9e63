import { Component } from '@/engine/Component';

/** Marks a skeleton that an editor may play as a preview. The running game has no use for it. */
export class EDITOR_SPINE_PREVIEW extends Component {
  override start(): void {
    this.destroy();
  }
}
