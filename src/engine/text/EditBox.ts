/*
 * Shows a typed text through two child labels and leaves the typing itself to the platform's
 * field. `focus` opens that field and keeps the function that closes it; holding this function is
 * what counts as editing. Typed text returns through `takeTyped` into `string`, and `lateUpdate`
 * copies the state into the labels. The return key, the platform's own ending and disabling all
 * close through `blur`.
 */
import { Camera } from '../Camera';
import { Component } from '../Component';
import { Matrix } from '../math/Matrix';
import { Node } from '../Node';
import { world } from '../world';
import { fonts } from './fonts';
import { Label } from './Label';

/** The labels begin so far from the left edge. */
const INSET = 2;

/**
 * A field for typing. While it has the keyboard the platform's own field lies over it, so that input methods work.
 * It does not open by itself: call `focus`. Its node emits "text-changed" and "editing-return".
 */
export class EditBox extends Component {
  string = '';
  placeholder = '';
  /** 0 for any length. */
  maxLength = 0;
  multiline = false;
  password = false;
  #closeKeyboard: (() => void) | null = null;

  get textLabel(): Label {
    return this.labelOn('TEXT_LABEL');
  }

  get placeholderLabel(): Label {
    return this.labelOn('PLACEHOLDER_LABEL');
  }

  get isEditing(): boolean {
    return this.#closeKeyboard !== null;
  }

  focus(): void {
    const view = new Matrix();
    if (this.isEditing || !this.enabledInHierarchy || !Camera.viewOfLayer(this.node.layer, view)) return;
    const { style, color } = this.textLabel;
    this.#closeKeyboard = world.editText({
      text: this.string,
      maxLength: this.maxLength,
      multiline: this.multiline,
      password: this.password,
      // Fills the matrix again on each call, as camera or node may have moved since the opening. A
      // font size of 20 under a view scale of 2 gives 40, and a node flipped upside down still
      // gets a positive size.
      locate: () => {
        Camera.viewOfLayer(this.node.layer, view);
        const { x, y, width, height } = this.node.getBoundingBoxToWorld();
        const fontSize = style.fontSize * view.d * Math.abs(this.node.worldScale.y);
        return { area: view.bound(x, y, width, height), fontSize };
      },
      font: fonts.resolve(style.font),
      color: color.toHex(),
      align: style.align,
      onChange: text => this.takeTyped(text),
      onReturn: () => {
        // Closed before the event, so that a listener finds `isEditing` false and can call `focus`
        // again.
        this.blur();
        this.node.emit('editing-return', this.string);
      },
      onEnd: () => this.blur(),
    });
  }

  blur(): void {
    const close = this.#closeKeyboard;
    // Forgotten before the call: if closing reports back through `onEnd`, the second `blur` finds
    // nothing left to close.
    this.#closeKeyboard = null;
    close?.();
  }

  override lateUpdate(): void {
    const shown = this.password ? '●'.repeat(this.string.length) : this.string;
    // Both labels stay empty during editing, or the text would show twice.
    this.show(this.textLabel, this.isEditing ? '' : shown);
    this.show(this.placeholderLabel, this.string === '' && !this.isEditing ? this.placeholder : '');
  }

  override onDisable(): void {
    this.blur();
  }

  private takeTyped(text: string): void {
    this.string = this.maxLength > 0 ? text.slice(0, this.maxLength) : text;
    this.node.emit('text-changed', this.string);
  }

  private show(label: Label, text: string): void {
    const { width, height, anchorX, anchorY } = this.node;
    label.string = text;
    label.node.setContentSize(width - INSET, height);
    // The labels hang from their top left corner. In a node 100 wide with its anchor in the
    // middle, x is 2 - 50 = -48.
    label.node.setPosition(INSET - anchorX * width, (1 - anchorY) * height);
    // Only on a change, because `setStyle` makes a new style object and so costs the label its
    // stored layout.
    if (label.style.wrap !== this.multiline) label.setStyle({ wrap: this.multiline });
  }

  private labelOn(name: string): Label {
    const existing = this.node.getChildByName(name)?.getComponent(Label);
    if (existing) return existing;
    const node = new Node(name);
    node.setAnchorPoint(0, 1);
    node.parent = this.node;
    const label = node.addComponent(Label);
    label.setStyle({ align: 'left', overflow: 'clamp' });
    return label;
  }
}
