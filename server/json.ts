import * as v from 'valibot';

// A packet of 1 kB can hold half a million lists or objects, which would hold up everybody while they are parsed.
/** A save nests 8 deep. */
const DEEPEST = 64;
/** The largest save has 30,000. */
const MOST = 50_000;

const [QUOTE, BACKSLASH] = ['"', '\\'].map(character => character.charCodeAt(0));
const OPENING = ['[', '{'].map(character => character.charCodeAt(0));
const CLOSING = [']', '}'].map(character => character.charCodeAt(0));

function isModest(text: string): boolean {
  let depth = 0;
  let total = 0;
  let isQuoted = false;
  for (let at = 0; at < text.length && depth <= DEEPEST && total <= MOST; at++) {
    const code = text.charCodeAt(at);
    if (code === QUOTE) isQuoted = !isQuoted;
    else if (isQuoted) at += code === BACKSLASH ? 1 : 0;
    else if (OPENING.includes(code)) {
      depth += 1;
      total += 1;
    } else if (CLOSING.includes(code)) depth -= 1;
  }
  return depth <= DEEPEST && total <= MOST;
}

/** The value of a text that anybody may have written. */
export const Json = v.pipe(v.string(), v.check(isModest), v.parseJson());
