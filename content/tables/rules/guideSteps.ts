// The words in which the tutorial is written. Addresses and events are given without their scheme.
import { GAME_MODE } from '@/config/Const';
import type { GuideRow } from '@/config/tables/progress';
import { GuideType, MaskType } from '@/ui/guide/guideTypes';

export type GuideStepDesign = Omit<GuideRow, 'id' | 'step' | 'desc' | 'statistics'>;

interface StepOptions {
  /** The step waits for one of these. On a first step they start the guide. */
  after?: string[];
  /** What completes the step, where that is not the click on its target. */
  until?: string;
  cancelledBy?: string;
  /** A tap on the mask completes the step too, so that it can never trap the player. */
  optional?: boolean;
  /** From here on the guide counts as done, whatever becomes of its further steps. */
  settles?: boolean;
  /** For a target in the upper half of the screen. */
  tipBelow?: boolean;
  send?: string[];
  /** Sent when the step is completed. */
  thenSend?: string[];
  /** Seconds for which the player sees what has just happened, before the spirit speaks. */
  delay?: number;
  /** What the words are about, so that they don't cover it. */
  about?: string[];
}

const MASK_TAP = 'PanelGuide/mask/click';
const ACCENT = '#E4502F';
const TIP_GAP = 24;
const ABOVE_DISCS = 110;
const COACH_SECONDS = 15;
const LETTERS_IN_A_LINE = 12;

const events = (names: (string | undefined)[]) => names.flatMap(name => (name ? [`event://${name}`] : []));

/** Words between 「」 take the accent colour. */
const accented = (text: string) => text.replace(/「(.+?)」/g, `[color=${ACCENT}]$1[/color]`);

const fitsALine = (text: string) => text.replace(/[「」]/g, '').length <= LETTERS_IN_A_LINE;

/** Breaks a long tip between two clauses, where the box would leave a last letter on a line of its own. */
function inLines(text: string): string {
  const breaks = [...text.matchAll(/[，。！？]/g)].map(({ index }) => [
    text.slice(0, index + 1),
    text.slice(index + 1),
  ]);
  return fitsALine(text) ? text : (breaks.findLast(lines => lines.every(fitsALine))?.join('\n') ?? text);
}

/** A word from the leaf spirit, which any tap dismisses. */
export function say(text: string, options: StepOptions = {}): GuideStepDesign {
  return {
    bRepeat: false,
    condition: '',
    startEvents: events(options.after ?? []),
    completeEvents: events([MASK_TAP]),
    cancelEvents: events([options.cancelledBy]),
    maskType: MaskType.black_blockAll,
    guideType: GuideType.talk,
    nodeUrls: [],
    cameraUrl: '',
    nodeAreaExt: [8],
    nodeAreaOffset: [],
    startMsg: options.send ?? [],
    endMsg: options.thenSend ?? [],
    tipContent: accented(inLines(text)),
    tipOffset: [],
    tipDir: 'center',
    bManualMarkComplete: options.settles ?? false,
    guideLayer: 0,
    soundUrl: '',
    aboutUrls: (options.about ?? []).map(name => `view://${name}`),
    delay: options.delay ?? 0,
  };
}

/** A finger on the target, and a mask over everything else. */
export function tap(target: string, text: string, options: StepOptions = {}): GuideStepDesign {
  const { until = `${target}/click`, optional, tipBelow } = options;
  const [view] = target.split('/');
  return {
    ...say(text, options),
    // A step that still waits for its target would otherwise wait on, unseen.
    cancelEvents: events([options.cancelledBy, view.startsWith('Panel') ? `${view}/close` : undefined]),
    completeEvents: events([until, optional ? MASK_TAP : undefined]),
    maskType: MaskType.black_holeCanClick,
    guideType: GuideType.click,
    nodeUrls: [`view://${target}`],
    tipDir: tipBelow ? 'bottom' : 'top',
    tipOffset: [0, tipBelow ? TIP_GAP : -TIP_GAP],
  };
}

/**
 * A word over the marks of a stage's battle, which goes on meanwhile. It comes once the hero has every kind of mark,
 * and leaves after a while, or with any combo.
 */
export function coach(stage: number, text: string): GuideStepDesign {
  const after = [`PanelGame?stageId=${stage}&gameMode=${GAME_MODE.MAIN}/hasAllMarks`];
  return {
    ...tap('PanelGame/bgBottom', text, { after }),
    completeEvents: events(['CustomMark/combo', 'PanelGame/battleEnd']),
    maskType: MaskType.none,
    guideType: GuideType.talk,
    tipOffset: [0, -ABOVE_DISCS],
    duration: COACH_SECONDS,
  };
}

/** Ties a step to the screen that its guide plays on: when that closes, the guide is broken off. */
export function on(screen: string, step: GuideStepDesign): GuideStepDesign {
  return { ...step, cancelEvents: [...new Set([...step.cancelEvents, ...events([`${screen}/close`])])] };
}
