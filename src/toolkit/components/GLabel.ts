/*
 * Passes a text, an icon and the look of the title on to two parts of the layout.
 * constructExtension finds these parts once the children are built, and setup_afterAdd then
 * applies the settings of the single instance through the same setters that other code uses. The
 * look goes through getTextField, so it reaches only plain text fields. Where a part is missing,
 * setters change nothing on screen and getters answer with a default.
 */
import { Color } from '@/engine/math/Color';
import { GEvent } from '../input/GEvent';
import type { UiObject } from '../objects/UiObject';
import type { ComponentData, InstanceData, Values } from '../packageData';
import { stage } from '../stage';
import { GTextInput } from '../text/GTextInput';
import { UiText } from '../text/UiText';
import { UiComponent } from './UiComponent';

/** A component whose part "title" shows its text and whose part "icon" shows its icon. */
export class GLabel extends UiComponent {
  /**
   * Looked up once, in constructExtension. A part of that name that is added later is not picked
   * up.
   */
  #titleObject: UiObject | undefined;
  #iconObject: UiObject | undefined;

  get title(): string {
    return this.#titleObject?.text ?? '';
  }

  set title(title: string) {
    if (this.#titleObject) this.#titleObject.text = title;
    // Sent even when there is no title part or the text is the same as before.
    this.node.emit(GEvent.TITLE_CHANGE, this);
  }

  override get text(): string {
    return this.title;
  }

  override set text(text: string) {
    this.title = text;
  }

  override get icon(): string {
    return this.#iconObject?.icon ?? '';
  }

  override set icon(icon: string) {
    if (this.#iconObject) this.#iconObject.icon = icon;
  }

  get titleColor(): Color {
    // Without a field the answer is a new white each time, so changing it affects nothing.
    return this.getTextField()?.color ?? new Color(255, 255, 255);
  }

  set titleColor(color: Color | string) {
    const field = this.getTextField();
    if (field) field.color = color;
  }

  /** The width of the title's outline. */
  get titleStoke(): number {
    return this.getTextField()?.stroke ?? 0;
  }

  set titleStoke(width: number) {
    const field = this.getTextField();
    if (field) field.stroke = width;
  }

  get titleStrokeColor(): Color {
    return this.getTextField()?.strokeColor ?? new Color(255, 255, 255);
  }

  set titleStrokeColor(color: Color | string) {
    const field = this.getTextField();
    if (field) field.strokeColor = color;
  }

  get titleFontSize(): number {
    return this.getTextField()?.fontSize ?? 0;
  }

  set titleFontSize(size: number) {
    const field = this.getTextField();
    if (field) field.fontSize = size;
  }

  get editable(): boolean {
    return this.#titleObject instanceof GTextInput && this.#titleObject.editable;
  }

  set editable(editable: boolean) {
    // Unlike the look, this doesn't reach into a title that is itself a label.
    if (this.#titleObject instanceof GTextInput) this.#titleObject.editable = editable;
  }

  /** The plain text field that shows the title. A rich text or an input doesn't count. */
  getTextField(): UiText | undefined {
    const title = this.#titleObject;
    if (title instanceof UiText) return title;
    // A title may be a label in turn; the search goes down until it meets a text field or
    // something else.
    return title instanceof GLabel ? title.getTextField() : undefined;
  }

  override getProps(): Values {
    // Without a field these are undefined, and setProps leaves out what is undefined.
    const { color, strokeColor, fontSize } = this.getTextField()?.getProps() ?? {};
    return { ...super.getProps(), color, strokeColor, fontSize };
  }

  override setProps(values: Values): void {
    super.setProps(values);
    if (values.color !== undefined) this.titleColor = values.color;
    if (values.strokeColor !== undefined) this.titleStrokeColor = values.strokeColor;
    if (values.fontSize !== undefined) this.titleFontSize = values.fontSize;
  }

  override constructExtension(_data: ComponentData): void {
    this.#titleObject = this.findChild('title');
    this.#iconObject = this.findChild('icon');
  }

  override setup_afterAdd(data: InstanceData): void {
    super.setup_afterAdd(data);
    const { title, icon, titleColor, titleFontSize, input, sound, soundVolume } = data;
    if (title !== undefined) this.title = title;
    if (icon !== undefined) this.icon = icon;
    // A font size of 0 leaves the layout's own here, whereas setProps would apply it.
    if (titleColor) this.titleColor = titleColor;
    if (titleFontSize) this.titleFontSize = titleFontSize;
    if (input && this.#titleObject instanceof GTextInput) this.#titleObject.applySettings(input);
    // The root is looked up at the click, not now; without one no sound plays.
    if (sound) this.onClick(() => stage.root?.playOneShotSound(sound, soundVolume));
  }
}
