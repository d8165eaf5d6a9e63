import type { TextStyle } from '@/toolkit/packageData';

export const color = {
  ink: '#2A1B3D',
  dim: '#1C1440',
  lacquer: '#3B3C86',
  lacquerLight: '#5A5FB8',
  lacquerDark: '#2E2E6B',
  track: '#3A2E58',
  paper: '#FFF4DC',
  paperLine: '#DDBB85',
  /** Text on paper. */
  text: '#4A2F3A',
  soft: '#96725C',
  accent: '#CF3743',
  good: '#2C8F52',
  /** Text on colour. */
  cream: '#FFF8E4',
  quiet: '#DCDDF6',
  goldText: '#FFE08A',
  greenText: '#9CF07A',
  gold: '#FFC94A',
  red: '#EE4B35',
  jade: '#3CC8AA',
  clear: '#00000000',
};

export type Quality = 'white' | 'green' | 'blue' | 'purple' | 'orange' | 'red';

/** Fill and outline of a name in each quality; spread one into a text's options. */
export const qualityInk: Record<Quality, TextStyle> = {
  white: { color: '#E4E9F2', strokeColor: '#3A4260' },
  green: { color: '#7EDB74', strokeColor: '#17503C' },
  blue: { color: '#6FB4FF', strokeColor: '#1B3A80' },
  purple: { color: '#C58CFF', strokeColor: '#43207A' },
  orange: { color: '#FFB84D', strokeColor: '#7A2F12' },
  red: { color: '#FF7A6B', strokeColor: '#6E1430' },
};

const DISPLAY_FONT = 'Vesqora Display';
const TEXT_FONT = 'Vesqora Text';

/** Display letters with an ink outline, for text on colour. Large ones also drop a shadow. */
export function outlined(fontSize: number, fill = color.cream, outline = color.ink): TextStyle {
  const isLarge = fontSize > 27;
  const stroke = fontSize > 32 ? 3.5 : isLarge ? 3 : 2.5;
  const drop: TextStyle = isLarge ? { shadowOffset: [0, 2] } : {};
  return { font: DISPLAY_FONT, fontSize, leading: 6, color: fill, stroke, strokeColor: outline, ...drop };
}

/** Display letters without an outline, for headings and numbers on paper. */
export const inked = (fontSize: number, fill = color.text): TextStyle => ({
  font: DISPLAY_FONT,
  fontSize,
  leading: 6,
  color: fill,
});

/** Reading letters, for descriptions and lists. */
export const prose = (fontSize: number, fill = color.text): TextStyle => ({
  font: TEXT_FONT,
  fontSize,
  leading: Math.round(fontSize * 0.45),
  color: fill,
});

export const type = {
  title: outlined(36),
  name: outlined(24),
  number: outlined(20),
  heading: inked(24),
  body: prose(20),
  note: prose(18, color.soft),
};

/** The path of a shared picture. */
export const common = (name: string) => `art/common/${name}`;
