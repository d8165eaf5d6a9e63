const CONVERSION = /%(?:%|(-)?([+ ])?(0)?(\d+)?(?:\.(\d)?)?([bcdfosxX]))/g;

interface Field {
  text: string;
  /** Absent for a text conversion, which has no sign. */
  negative?: boolean;
}

/** A subset of printf. Null when the pattern is no text or asks for more values than it gets. */
export function format(pattern?: unknown, ...values: unknown[]): string | null {
  if (typeof pattern !== 'string') return null;
  const { text, taken } = fillPlaceholders(pattern, values);
  return taken > values.length ? null : text;
}

/** Fills in what it can and tells how many values the pattern asks for. A placeholder without a value stays. */
export function fillPlaceholders(pattern: string, values: readonly unknown[]): { text: string; taken: number } {
  let taken = 0;
  const text = pattern.replace(CONVERSION, (written, ...parts: (string | undefined)[]) => {
    const [left, signFlag, zero, width, precision, letter] = parts;
    if (!letter) return '%';
    taken += 1;
    if (taken > values.length) return written;

    const field = convert(letter, values[taken - 1], precision === undefined ? undefined : Number(precision));
    const padded = _convert(field, Number(width ?? 0), signFlag ?? '', Boolean(left), Boolean(zero));
    return letter === 'X' ? padded.toUpperCase() : padded;
  });
  return { text, taken };
}

/** The whole number that a value begins with, or NaN. */
export function leadingInteger(value: unknown): number {
  return typeof value === 'number' ? Math.trunc(value) : Number.parseInt(textOf(value), 10);
}

/** Like `String`, but maps and lists show their content, and a map without inherited members doesn't throw. */
export function textOf(value: unknown): string {
  if (typeof value !== 'object' || value === null || value instanceof Error) return String(value);
  try {
    return JSON.stringify(value);
  } catch {
    return Object.prototype.toString.call(value);
  }
}

function convert(letter: string, value: unknown, precision: number | undefined): Field {
  if (letter === 's') return { text: textOf(value).slice(0, precision) };
  if (letter === 'f') {
    const real = Number.parseFloat(textOf(value));
    return { text: Math.abs(real).toFixed(precision ?? 6), negative: real < 0 };
  }
  const integer = leadingInteger(value);
  const magnitude = Math.abs(integer);
  if (letter === 'b') return { text: magnitude.toString(2) };
  if (letter === 'c') return { text: String.fromCharCode(magnitude) };
  const radix = { d: 10, o: 8 }[letter] ?? 16;
  return { text: magnitude.toString(radix), negative: integer < 0 };
}

/** Adds the sign and pads to the width. */
function _convert({ text, negative }: Field, width: number, signFlag: string, left: boolean, zero: boolean): string {
  const positiveSign = negative === undefined ? '' : signFlag;
  const sign = negative ? '-' : positiveSign;
  if (left) return (sign + text).padEnd(width);
  if (zero) return sign + text.padStart(width - sign.length, '0');
  return (sign + text).padStart(width);
}
