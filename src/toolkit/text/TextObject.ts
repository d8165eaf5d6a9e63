/*
 * Keeps a text, its variables and its style, and decides when a subclass must hand them to the
 * engine. Style setters store a changed value and call `updateStyle`; a new text or set of
 * variables goes through `flushVars` to `updateText`. While `isBuilding` is set, both only store.
 * A layout arrives in two steps: `setup_beforeAdd` takes the style, then `setup_afterAdd` takes
 * the text and hands over everything. Subclasses fetch what they show through `filledText`,
 * `plainText` and `dress`.
 */
import { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import type { Label } from '@/engine/text/Label';
import { world } from '@/engine/world';
import { type ColorLike, hexOf, toColor } from '../colors';
import { UiObject } from '../objects/UiObject';
import type { Align, AutoSize, InputData, TextData, TextStyle, Values, VerticalAlign } from '../packageData';
import { type CacheMode, UiConfig } from '../UiConfig';
import { parseTemplate, type TemplateVars } from './template';
import { UbbParser } from './UbbParser';

const CACHE_MODES: CacheMode[] = ['none', 'bitmap', 'char'];

/**
 * The layout's style in the form used at run time: every value is present and colours are parsed.
 * Only `shadowColor` may be absent, which makes the shadow follow the outline.
 */
interface Style
  extends Required<Omit<TextStyle, 'color' | `${'stroke' | 'shadow'}Color` | 'shadowOffset' | 'ubb' | 'template'>> {
  color: Color;
  strokeColor: Color;
  shadowColor?: Color;
  shadowOffset: Point;
  ubbEnabled: boolean;
}

/** What a layout gives in the very form in which it is kept. */
const PLAIN_STYLE = [
  'font',
  'align',
  'verticalAlign',
  'leading',
  'letterSpacing',
  'bold',
  'italic',
  'underline',
  'singleLine',
  'stroke',
  'autoSize',
] as const;

type PlainStyle = Pick<Style, (typeof PLAIN_STYLE)[number]>;

/**
 * The type parameter ties the value read to the field written, which TypeScript can't check for a
 * plain union of keys. Only null and undefined keep the old value; a given 0 or false counts.
 */
function takeGiven<Key extends keyof PlainStyle>(style: PlainStyle, given: Partial<PlainStyle>, key: Key): void {
  style[key] = given[key] ?? style[key];
}

/**
 * A function, because each object changes its own record in place.
 */
const defaultStyle = (): Style => ({
  font: '',
  fontSize: 12,
  color: Color.WHITE,
  align: 'left',
  verticalAlign: 'top',
  leading: 3,
  letterSpacing: 0,
  bold: false,
  italic: false,
  underline: false,
  singleLine: false,
  stroke: 0,
  strokeColor: Color.BLACK,
  shadowOffset: { x: 0, y: 0 },
  ubbEnabled: false,
  autoSize: 'none',
});

/** What plain text, rich text and text input share: a text with variables, and its style. */
export abstract class TextObject extends UiObject {
  /** All text is drawn from one atlas of glyphs, so the mode changes nothing on the screen. */
  cacheMode = UiConfig.defaultCacheMode;
  #text = '';
  /**
   * While undefined, braces in the text stay as they are; even an empty record turns the filling
   * in on.
   */
  #vars: TemplateVars | undefined;
  readonly #style = defaultStyle();
  /**
   * Set by `#change`, so that `setProps` can tell whether any of its values made a difference.
   */
  #hasNewStyle = false;

  override get text(): string {
    return this.#text;
  }

  override set text(text: string | null | undefined) {
    this.#text = text ?? '';
    // Unlike a style value, the text isn't compared with the old one: setting it again hands it
    // over again.
    this.flushVars();
  }

  get templateVars(): TemplateVars | undefined {
    return this.#vars;
  }

  set templateVars(vars: TemplateVars | undefined) {
    this.#vars = vars;
    this.flushVars();
  }

  /** Shows at the next `flushVars`. */
  setVar(name: string, value: string | number): this {
    // The first variable turns templates on, even if the layout didn't. A record given through
    // `templateVars` is kept as it is, so this writes into the caller's object.
    this.#vars ??= {};
    this.#vars[name] = value;
    return this;
  }

  flushVars(): void {
    if (!this.isBuilding) this.updateText();
  }

  set font(font: string) {
    this.#change('font', font);
  }

  get fontSize(): number {
    return this.#style.fontSize;
  }

  set fontSize(size: number) {
    // Negative sizes and NaN are ignored.
    if (size >= 0) this.#change('fontSize', size);
  }

  get color(): Color {
    return this.#style.color;
  }

  set color(color: ColorLike) {
    this.#change('color', toColor(color));
  }

  get align(): Align {
    return this.#style.align;
  }

  set align(align: Align) {
    this.#change('align', align);
  }

  get verticalAlign(): VerticalAlign {
    return this.#style.verticalAlign;
  }

  set verticalAlign(align: VerticalAlign) {
    this.#change('verticalAlign', align);
  }

  get leading(): number {
    return this.#style.leading;
  }

  set leading(leading: number) {
    this.#change('leading', leading);
  }

  get letterSpacing(): number {
    return this.#style.letterSpacing;
  }

  set letterSpacing(spacing: number) {
    this.#change('letterSpacing', spacing);
  }

  get bold(): boolean {
    return this.#style.bold;
  }

  set bold(bold: boolean) {
    this.#change('bold', bold);
  }

  get italic(): boolean {
    return this.#style.italic;
  }

  set italic(italic: boolean) {
    this.#change('italic', italic);
  }

  get underline(): boolean {
    return this.#style.underline;
  }

  set underline(underline: boolean) {
    this.#change('underline', underline);
  }

  get singleLine(): boolean {
    return this.#style.singleLine;
  }

  set singleLine(singleLine: boolean) {
    this.#change('singleLine', singleLine);
  }

  /** How far the outline reaches beyond the letters; 0 is none. */
  get stroke(): number {
    return this.#style.stroke;
  }

  set stroke(width: number) {
    this.#change('stroke', width);
  }

  get strokeColor(): Color {
    return this.#style.strokeColor;
  }

  set strokeColor(color: ColorLike) {
    this.#change('strokeColor', toColor(color));
  }

  get shadowOffset(): Readonly<Point> {
    return this.#style.shadowOffset;
  }

  set shadowOffset({ x, y }: Point) {
    // The copy keeps later changes to the caller's point out of the style. As a new object it
    // differs from the old one in `#change`, so each assignment updates the style, even with equal
    // numbers.
    this.#change('shadowOffset', { x, y });
  }

  /** The outline's, until it is given one of its own. */
  get shadowColor(): Color {
    // The outline's colour is grayed here already, since `dress` passes the shadow's colour on as
    // it gets it.
    return this.#style.shadowColor ?? this.shownColor(this.strokeColor);
  }

  set shadowColor(color: ColorLike) {
    this.#change('shadowColor', toColor(color));
  }

  get ubbEnabled(): boolean {
    return this.#style.ubbEnabled;
  }

  set ubbEnabled(enabled: boolean) {
    this.#change('ubbEnabled', enabled);
  }

  get autoSize(): AutoSize {
    return this.#style.autoSize;
  }

  set autoSize(autoSize: AutoSize) {
    this.#change('autoSize', autoSize);
  }

  override getProps(): Values {
    // These are the stored colours, not the grayed ones, so the values can be set again later
    // without loss.
    const { color, strokeColor, fontSize } = this;
    return { ...super.getProps(), color: hexOf(color), strokeColor: hexOf(strokeColor), fontSize };
  }

  override setProps(values: Values): void {
    super.setProps(values);
    // However much of the style changes, the text is laid out once.
    const { isBuilding } = this;
    this.#hasNewStyle = false;
    // Makes the setters below store without updating. If colour and font size both change,
    // `updateStyle` runs once at the end instead of twice. The former value is put back
    // afterwards, so a call made during building leaves the update to the end of the building.
    this.isBuilding = true;
    // The setters are used rather than `#style`, so that colours are parsed, equal values are
    // skipped and a subclass's own setter, such as the font size of a text input, takes part.
    if (values.color !== undefined) this.color = values.color;
    if (values.strokeColor !== undefined) this.strokeColor = values.strokeColor;
    if (values.fontSize !== undefined) this.fontSize = values.fontSize;
    this.isBuilding = isBuilding;
    if (this.#hasNewStyle && !isBuilding) this.updateStyle();
  }

  override setup_beforeAdd(data: TextData | InputData): void {
    super.setup_beforeAdd(data);
    this.#readUserData();
    const style = this.#style;
    // Written past `#change`, so nothing is updated yet; `setup_afterAdd` hands over the whole
    // style.
    for (const key of PLAIN_STYLE) takeGiven(style, data, key);
    style.ubbEnabled = data.ubb ?? style.ubbEnabled;
    this.setProps({ color: data.color, strokeColor: data.strokeColor, fontSize: data.fontSize });
    if (data.shadowColor) this.shadowColor = data.shadowColor;
    if (data.shadowOffset) this.shadowOffset = { x: data.shadowOffset[0], y: data.shadowOffset[1] };
    // Braces are parsed from the start, before any variable has a value.
    if (data.template) this.#vars = {};
  }

  override setup_afterAdd(data: TextData | InputData): void {
    // Stored without the setter, because `updateStyle` ends by handing over the text as well.
    this.#text = data.text ?? '';
    this.updateStyle();
  }

  protected get userDataComplaint(): string {
    return '异常 GTextField readUserData:';
  }

  /** The text with its variables filled in. */
  protected get filledText(): string {
    return this.#vars ? parseTemplate(this.#text, this.#vars) : this.#text;
  }

  /** The same without its bracket markup, for what can show only one style. */
  protected get plainText(): string {
    return this.ubbEnabled ? new UbbParser().toPlainText(this.filledText) : this.filledText;
  }

  /** Takes a text that is on the screen already. */
  protected noteText(text: string): void {
    // There is no `updateText` here: it would write the text back to where it just came from.
    this.#text = text;
  }

  protected shownColor(color: Color): Color {
    return this.grayed ? color.grayed() : color;
  }

  protected dress(label: Label): void {
    const { font, fontSize, leading, letterSpacing, bold, italic, underline, align, verticalAlign } = this.#style;
    const { color, stroke, strokeColor, shadowOffset, shadowColor } = this;
    label.color = this.shownColor(color);
    // A line is font size plus leading, 12 + 3 = 15 by default. The shadow's y changes sign
    // because layouts count downwards and the engine upwards; subtracting from 0 avoids a negative
    // zero.
    label.setStyle({
      fontSize,
      letterSpacing,
      bold,
      italic,
      underline,
      align,
      verticalAlign,
      shadowColor,
      font: UiConfig.familyOf(font),
      lineHeight: fontSize + leading,
      outlineWidth: stroke,
      outlineColor: this.shownColor(strokeColor),
      shadowX: shadowOffset.x,
      shadowY: 0 - shadowOffset.y,
    });
  }

  /** Hands the text to the engine. */
  protected abstract updateText(): void;

  /** Hands the style to the engine, and then the text. */
  protected abstract updateStyle(): void;

  /**
   * Graying isn't stored in the style but applied when colours are handed over, so they must be
   * handed over again.
   */
  protected override handleGrayedChanged(): void {
    if (!this.isBuilding) this.updateStyle();
  }

  #change<Key extends keyof Style>(key: Key, value: Style[Key]): void {
    const old = this.#style[key];
    // Colours are compared by value, since parsing the same string may give another object. An
    // equal value ends here and costs no new layout.
    if (old === value || (old instanceof Color && value instanceof Color && old.equals(value))) return;
    this.#style[key] = value;
    this.#hasNewStyle = true;
    if (!this.isBuilding) this.updateStyle();
  }

  #readUserData(): void {
    if (!this.userData) return;
    try {
      // The JSON may be a bare `null`, hence the `?.`. A missing or unknown mode keeps the current
      // one, and text that isn't JSON is logged without stopping the setup.
      const named: unknown = JSON.parse(this.userData)?.cacheMode;
      this.cacheMode = CACHE_MODES.find(mode => mode === named) ?? this.cacheMode;
    } catch (error) {
      world.log.error(this.userDataComplaint, error);
    }
  }
}
