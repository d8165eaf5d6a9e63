import * as v from 'valibot';

/** A save nests 8 deep. Parsing half a million nested lists would hold up everybody for a third of a second. */
const DEEPEST = 64;

const [QUOTE, BACKSLASH] = ['"', '\\'].map(character => character.charCodeAt(0));
const OPENING = ['[', '{'].map(character => character.charCodeAt(0));
const CLOSING = [']', '}'].map(character => character.charCodeAt(0));

function isShallow(text: string): boolean {
  let depth = 0;
  let isQuoted = false;
  for (let at = 0; at < text.length && depth <= DEEPEST; at++) {
    const code = text.charCodeAt(at);
    if (code === QUOTE) isQuoted = !isQuoted;
    else if (isQuoted) at += code === BACKSLASH ? 1 : 0;
    else if (OPENING.includes(code)) depth += 1;
    else if (CLOSING.includes(code)) depth -= 1;
  }
  return depth <= DEEPEST;
}

/** The value of a text that anybody may have written. */
export const Json = v.pipe(v.string(), v.check(isShallow), v.parseJson());
