import { Color } from '@/engine/math/Color';
import { GEvent } from '../input/GEvent';
import type { InputData, InputSettings } from '../packageData';
import { GTextInputEditBox } from './GTextInputEditBox';
import { TextObject } from './TextObject';
import { UbbParser } from './UbbParser';

/** A field to type in. It raises `TEXT_CHANGE` and `Submit` for what the player does, never for what code sets. */
export class GTextInput extends TextObject {
  readonly editBox = this.node.addComponent(GTextInputEditBox);
  #promptText = '';
  #promptColor: Color | undefined;
  /** The size that the prompt's markup names. It holds until the field's own size or leading changes. */
  #promptSize: number | undefined;

  constructor() {
    super();
    this.on(GEvent.TEXT_CHANGE, text => this.noteText(text));
    this.on(GEvent.TOUCH_END, event => {
      if (!event.bInterrupted) this.editBox.openKeyboard();
    });
    this.updateStyle();
  }

  get textWidth(): number {
    return this.width;
  }

  get editable(): boolean {
    return this.editBox.enabled;
  }

  set editable(editable: boolean) {
    this.editBox.enabled = editable;
  }

  /** 0 is no limit. */
  get maxLength(): number {
    return this.editBox.maxLength;
  }

  set maxLength(length: number) {
    this.editBox.maxLength = length;
  }

  /** The platform's keyboard takes every character, so a restriction is ignored and reads as none. */
  get restrict(): string {
    return '';
  }

  set restrict(_pattern: string) {}

  get password(): boolean {
    return this.editBox.password;
  }

  set password(password: boolean) {
    this.editBox.password = password;
  }

  get promptText(): string {
    return this.#promptText;
  }

  /** Shows while the field is empty, in the colour and size that its bracket markup names. */
  set promptText(prompt: string) {
    const parser = new UbbParser();
    this.#promptText = prompt;
    this.editBox.placeholder = parser.toPlainText(prompt);
    this.#promptColor = parser.lastColor ? Color.fromHex(parser.lastColor) : undefined;
    this.#promptSize = parser.lastSize ? Number.parseInt(parser.lastSize, 10) : undefined;
    this.#dressLabels();
  }

  override get fontSize(): number {
    return super.fontSize;
  }

  override set fontSize(size: number) {
    if (size !== super.fontSize) this.#promptSize = undefined;
    super.fontSize = size;
  }

  override get leading(): number {
    return super.leading;
  }

  override set leading(leading: number) {
    if (leading !== super.leading) this.#promptSize = undefined;
    super.leading = leading;
  }

  requestFocus(): void {
    this.editBox.focus();
  }

  applySettings({ prompt, maxLength, password }: InputSettings): void {
    if (prompt !== undefined) this.promptText = prompt;
    if (maxLength) this.maxLength = maxLength;
    if (password) this.password = true;
  }

  override setup_beforeAdd(data: InputData): void {
    super.setup_beforeAdd(data);
    this.applySettings(data);
  }

  protected updateStyle(): void {
    this.editBox.multiline = !this.singleLine;
    this.#dressLabels();
    this.updateText();
  }

  protected updateText(): void {
    this.editBox.string = this.plainText;
  }

  #dressLabels(): void {
    const { textLabel, placeholderLabel } = this.editBox;
    this.dress(textLabel);
    this.dress(placeholderLabel);
    placeholderLabel.color = this.shownColor(this.#promptColor ?? this.color);
    placeholderLabel.setStyle({ fontSize: this.#promptSize ?? this.fontSize });
  }
}
