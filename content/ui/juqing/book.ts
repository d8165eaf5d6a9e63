// The picture book's page: a framed picture above two lines of text. Pictures stand on the frame's lower edge, so a
// taller screen shows more sky.
import type { Pair } from '@/toolkit/packageData';
import { entrance, fadeIn, fadeOut, glide, type Key, type Tracks, transition } from '../kit/motion';
import { type Child, graph, group, image, type PictureOptions, text } from '../kit/objects';
import { color, inked } from '../kit/style';
import { CORNERS } from './corners';

export interface Scene {
  /** Two lines. What stands between two bars is stressed. */
  lines: [string, string];
  /** What the frame cuts off. */
  picture: Child[];
  /** What lies over the frame. */
  overflow?: Child[];
  /** By the names of its pictures, in seconds from the start of the scene. */
  tracks: Tracks;
}

/** Long enough to read two lines. The story can't be skipped, so no longer. */
export const SCENE_SECONDS = 3.2;
const TURN_SECONDS = 0.4;
const LETTER_SECONDS = 0.04;
const LETTER_SIZE = 34;
/** The room between the frame and the screen's left, upper, right and lower edge. */
export const MARGINS = [24, 72, 24, 348] as const;

export const art = (name: string) => `ui://juqing/${name}`;

/** A picture in its place on the page, under its own name. */
export const picture = (name: keyof typeof CORNERS, options: PictureOptions = {}) =>
  image(name, art(name), { at: CORNERS[name], ...options });

/** Keys of a layer that passes by during the whole scene. Near layers go further than far ones. */
export const pan = (distance: number) => glide({ dx: distance / 2 }, { dx: -distance / 2 }, SCENE_SECONDS, 0, 'linear');

const SET: Pair = [720, 932];

export const framed = (scene: Scene, index: number) =>
  group(`picture${index}`, { visible: false }, [group('', { size: SET, centerX: 0, bottom: 0 }, scene.picture)]);

export const overflowing = (scene: Scene, index: number) =>
  group(`overflow${index}`, { size: SET, centerX: 0, bottom: MARGINS[3], visible: false }, scene.overflow);

function lettersOf(line: string) {
  return line.split('|').flatMap((run, index) => [...run].map(letter => ({ letter, isStressed: index % 2 === 1 })));
}

/** The text, in which each letter is an object of its own so that it can appear in its turn. */
export function caption(scene: Scene, index: number) {
  const lines = scene.lines.map(lettersOf);
  const letters = lines.map((line, row) =>
    line.map(({ letter, isStressed }, column) => {
      const turn = row * (lines[0].length + 8) + column;
      const appears = fadeIn(TURN_SECONDS + turn * LETTER_SECONDS, 0.15);
      return text('', letter, {
        ...inked(LETTER_SIZE, isStressed ? color.accent : color.text),
        // A line ends in a stop, which fills only the left of its square.
        centerX: (column - line.length / 2 + 0.75) * LETTER_SIZE,
        midY: 28 + row * 56,
        motion: entrance(appears),
      });
    }),
  );
  return group(`caption${index}`, { left: 0, right: 0, bottom: 178, height: 112, visible: false }, letters);
}

/** One of the diamonds that count the scenes. */
export const diamond = (index: number, count: number) =>
  graph(`diamond${index}`, {
    size: 16,
    centerX: (index - (count - 1) / 2) * 40,
    bottom: 72,
    rotation: 45,
    color: '#EAD7AE',
    lineSize: 1.5,
    lineColor: color.ink,
  });

/** Slides a scene in over the one before it and plays it. */
export function turnTo(scene: Scene, index: number) {
  const shown: Key = [0, { visible: true }];
  const gone: Key[] = [shown, [TURN_SECONDS, { visible: false }]];
  const before: Tracks = {
    [`picture${index - 1}`]: gone,
    [`overflow${index - 1}`]: [...gone, ...fadeOut()],
    [`caption${index - 1}`]: [...gone, ...fadeOut()],
    [`diamond${index - 1}`]: [[0, { color: color.gold, scale: 1 }]],
  };
  const slide = glide({ dx: 940 }, { dx: 0 }, TURN_SECONDS, 0, 'cubicOut');
  return transition(`CC_jq0${index + 1}`, {
    ...(index > 0 && before),
    [`picture${index}`]: [shown, ...(index > 0 ? slide : fadeIn(0, TURN_SECONDS))],
    [`overflow${index}`]: [shown, ...(index > 0 ? slide : [])],
    [`caption${index}`]: [shown, [SCENE_SECONDS, { visible: true }]],
    [`diamond${index}`]: [[0, { color: color.red }], ...glide({ scale: 1.8 }, { scale: 1.15 }, 0.3)],
    ...scene.tracks,
  });
}
