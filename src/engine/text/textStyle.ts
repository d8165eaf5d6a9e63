import { Color } from '../math/Color';

export interface TextStyle {
  /** A family; empty for the default. */
  font: string;
  fontSize: number;
  /** 0 follows the largest size in each line. */
  lineHeight: number;
  bold: boolean;
  italic: boolean;
  underline: boolean;
  letterSpacing: number;
  align: 'left' | 'center' | 'right';
  verticalAlign: 'top' | 'middle' | 'bottom';
  /** Breaks lines at the node's width. */
  wrap: boolean;
  /** What happens to text that is larger than the node: it sticks out, is cut off, or gets smaller. */
  overflow: 'none' | 'clamp' | 'shrink';
  outlineWidth: number;
  outlineColor: Color;
  shadowX: number;
  /** Positive is up. */
  shadowY: number;
  shadowColor: Color;
}

export const DEFAULT_TEXT_STYLE: Readonly<TextStyle> = {
  font: '',
  fontSize: 24,
  lineHeight: 0,
  bold: false,
  italic: false,
  underline: false,
  letterSpacing: 0,
  align: 'center',
  verticalAlign: 'middle',
  wrap: false,
  overflow: 'none',
  outlineWidth: 0,
  outlineColor: Color.BLACK,
  shadowX: 0,
  shadowY: 0,
  shadowColor: Color.BLACK,
};
