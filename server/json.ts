import * as v from 'valibot';

/** Taking in a value or a new name costs far more than sending it. The largest entry has 400, and a save is one text. */
const MOST_VALUES = 5000;

const [QUOTE, BACKSLASH] = ['"', '\\'].map(character => character.charCodeAt(0));
/** What comes before every value but the first. */
const BEFORE_VALUES = ['[', '{', ','].map(character => character.charCodeAt(0));

function isModest(text: string): boolean {
  let values = 0;
  let isQuoted = false;
  for (let at = 0; at < text.length && values <= MOST_VALUES; at++) {
    const code = text.charCodeAt(at);
    if (code === QUOTE) isQuoted = !isQuoted;
    else if (isQuoted) at += code === BACKSLASH ? 1 : 0;
    else if (BEFORE_VALUES.includes(code)) values += 1;
  }
  return values <= MOST_VALUES;
}

/** The value of a text that anybody may have written. */
export const Json = v.pipe(v.string(), v.check(isModest), v.parseJson());
