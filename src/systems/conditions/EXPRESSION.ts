import { CopManager } from '@/config/CopManager';
import { COP_DB_ID } from '@/config/ids/rows';
import { time } from '@/foundation/helpers/clock';
import { grandom, randomToward } from '@/foundation/helpers/random';
import { mgrBaseTask } from '@/systems/mgrBaseTask';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { mgrWing } from '@/systems/mgrWing';

type Term = (...parameters: string[]) => number | boolean;

const NUMBER = /^\s*\.?\d/;
const CALL = /(\w+)\(([\w,]+)\)/;
/** A base task's states, as conditions spell them. */
const TASK = { LOCKED: 1, EXECUTING: 2, FINISHED: 3 };

const whole = (parameter: string) => Number.parseInt(parameter, 10);

const TERMS: Record<string, Term> = {
  false: () => 0,
  true: () => 1,
  DAY: () => mgrGameTimer.getCurDayIndex(),
  DAY_FLOAT: () => mgrGameTimer.getCurDayIndexFloat(),
  HOUR: () => mgrGameTimer.getCurHour(),
  RANDOM: (far, near) => randomToward(whole(far), whole(near)),
  GRANDOM: (low, high) => grandom(Math.floor(time()), whole(low), whole(high)),
  BASE_TASK_STATE: taskId => mgrBaseTask.getBaseTaskState(taskId),
  B_TASK_LOCK: taskId => mgrBaseTask.getBaseTaskState(taskId) === TASK.LOCKED,
  B_TASK_EXECUTING: taskId => mgrBaseTask.getBaseTaskState(taskId) === TASK.EXECUTING,
  B_TASK_FINISHED: taskId => mgrBaseTask.getBaseTaskState(taskId) >= TASK.FINISHED,
  ITEM_AMOUNT: itemId => mgrItems.getItemAmount(itemId),
  B_MAIN_STAGE_PASS: stage => (Number.isNaN(whole(stage)) ? Number.NaN : mgrGameStage.isStagePassed(whole(stage))),
  REVENGE_COUNT: () => mgrGameStage.getRevengeCount(),
  WING_LEVEL: () => mgrWing.getLevel(),
  B_CLOSE_RANK: () => CopManager.getBooleanValue(COP_DB_ID.b_close_rank),
};

/** The terms of conditions: what they may ask about the game. */
export class EXPRESSION {
  private static readonly operands = new Map<string, () => number>();

  /** The value of a number, a name or a call. An unknown term is 0. */
  static getAttriValueById(text: string): number {
    let operand = EXPRESSION.operands.get(text);
    if (!operand) {
      operand = parseOperand(text);
      EXPRESSION.operands.set(text, operand);
    }
    return operand();
  }

  /** Whether the text has a name at all, known or not. */
  static isAttributeLegal(text: string): boolean {
    return splitCall(text) !== undefined;
  }

  /** Whether the text is a number or a term that exists. A misspelt one would quietly be 0. */
  static isKnown(text: string): boolean {
    return NUMBER.test(text) || Object.hasOwn(TERMS, splitCall(text)?.name ?? '');
  }

  /** An extension point. This game adds no terms while it runs. */
  static addAttris(..._terms: unknown[]): void {}
}

function splitCall(text: string): { name: string; parameters: string[] } | undefined {
  if (!text.includes('(')) return { name: text, parameters: [] };
  const match = CALL.exec(text);
  return match ? { name: match[1], parameters: match[2].split(',') } : undefined;
}

function parseOperand(text: string): () => number {
  if (NUMBER.test(text)) {
    const value = Number.parseFloat(text);
    return () => value;
  }
  const call = splitCall(text);
  if (!call || !Object.hasOwn(TERMS, call.name)) return () => 0;
  return () => Number(TERMS[call.name](...call.parameters));
}
