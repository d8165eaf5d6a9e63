import { log } from '@/foundation/log';
import { isArray, isMap } from './data';

/** The words for 10⁴, 10⁸ and so on, one character each. */
const CHINESE_UNITS = [...'万亿兆京垓秭穰沟涧正载极恒河沙阿僧祇那由他不思议无量大数'];
/** The words for 10³, 10⁶ and 10⁹. */
const NUMBER_UNITS = ['k', 'm', 'km'];
/** Keeps an infinite number from dividing for ever. */
const MAX_DIVISIONS = 1000;

/** The usual display of an amount: 9999, then 1.23万, 12.3万, 1235万, 1.23亿. */
export function formatSigal2Chinese(amount: number): string {
  if (amount <= 9999) return String(Math.floor(amount));
  const [mantissa, power] = scaleDown(amount, 10000);
  if (mantissa < 10) return mantissa.toFixed(2) + getAAU(power);
  return mantissa.toFixed(mantissa < 100 ? 1 : 0) + getAAU(power);
}

/** 999, then 1.5k, 2m, 3km. */
export function formatSigal2Number(amount: number, floor = false): string {
  const [mantissa, power] = scaleDown(amount, 1000);
  const shown = floor ? Math.floor(mantissa) : mantissa;
  return (Number.isInteger(shown) ? String(shown) : shown.toFixed(1)) + getNumberAAU(power);
}

/** Reads a number in groups of four digits: the highest and `extraGroups` more, as in 1亿2345万. */
export function formatNumber2Chinese(amount: number, extraGroups = 0): string {
  const magnitude = Math.abs(amount);
  let rest = magnitude < 10000 ** 3 ? Math.round(magnitude) : magnitude;
  const groups: string[] = [];
  do {
    groups.unshift((rest % 10000) + getAAU(groups.length));
    rest = Math.floor(rest / 10000);
  } while (rest > 0 && groups.length < MAX_DIVISIONS);
  return (amount < 0 ? '-' : '') + groups.slice(0, 1 + extraGroups).join('');
}

/** The word for 10000 to the power. */
export function getAAU(power: number): string {
  return unitWord(CHINESE_UNITS, power);
}

/** The word for 1000 to the power. */
export function getNumberAAU(power: number): string {
  return unitWord(NUMBER_UNITS, power);
}

/** 12.3, 1.23k, 2m: decimals are cut, never rounded up. */
export function formatNumToStr(amount: number): string {
  for (let power = NUMBER_UNITS.length; power > 0; power--) {
    const unit = 1000 ** power;
    if (amount >= unit) return Math.floor(amount / (unit / 100)) / 100 + getNumberAAU(power);
  }
  return String(Math.floor(amount * 10) / 10);
}

/** The last `width` digits, with zeros in front. */
export function prefixInteger(value: number, width: number): string {
  return String(value).padStart(width, '0').slice(-width);
}

/** The width of a text in columns: one for an ASCII character, two for any other. */
export function getStrByteLen(text?: string | null): number {
  return (text ?? '').split('').reduce((width, unit) => width + (unit.charCodeAt(0) <= 128 ? 1 : 2), 0);
}

/** One character a line, for upright lettering. */
export function formatStrHToV(text: string): string {
  return text.split('').join('\n');
}

/** Logs a value as indented JSON, a line at a time, since hosts cut long log lines off. */
export function dump(value: unknown, title = ''): void {
  log.info('dump-begin', title);
  for (const line of String(JSON.stringify(value, null, 4)).split('\n')) log.info(line);
  log.info('dump-end');
}

/** A nested listing of a value, a line for each key. */
export function listing(value: unknown, depth = 0): string {
  const isNested = (member: unknown) => isMap(member) || isArray(member);
  if (!isNested(value)) return `===>${String(value)}<===(${typeof value})`;

  const indent = '    '.repeat(depth + 1);
  const lines = Object.entries(value).map(([key, member]) =>
    isNested(member) ? `${indent}'${key}' ...\n${listing(member, depth + 1)}` : `${indent}'${key}' => "${member}"\n`,
  );
  return lines.join('');
}

/** Past the end of the list, its last word is appended once for every round. */
function unitWord(words: readonly string[], power: number): string {
  if (power === 0) return '';
  const rounds = Math.floor((power - 1) / words.length);
  return words[(power - 1) % words.length] + words[words.length - 1].repeat(rounds);
}

function scaleDown(amount: number, step: number): [mantissa: number, power: number] {
  let mantissa = amount;
  let power = 0;
  while (mantissa >= step && power < MAX_DIVISIONS) {
    mantissa /= step;
    power += 1;
  }
  return [mantissa, power];
}
