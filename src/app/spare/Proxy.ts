/*
 * Turns a developer's string command into a call on the task, item or timer manager and answers
 * with an error code, which for tasks and time skips says only that the call was made.
 */
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { mgrTask } from '@/systems/mgrTask';
import { grantWithTip } from '@/systems/rules/costs';

export const PROXY_CMD = {
  ACCEPT_LOGIC_TASK: 'ACCEPT_LOGIC_TASK',
  ADD_ITEM: 'ADD_ITEM',
  SKIP_TIME_TO: 'SKIP_TIME_TO',
  SKIP_HOUR: 'SKIP_HOUR',
} as const;

/** The command's name, then its arguments. */
export type Command = readonly string[];

/** Runs developers' commands against the game. */
class CommandProxy {
  static use([name, first, second]: Command): ERROR_CODE {
    switch (name) {
      case PROXY_CMD.ACCEPT_LOGIC_TASK:
        mgrTask.unlockSeriesTask(first);
        return ERROR_CODE.SUCCESS;
      case PROXY_CMD.ADD_ITEM:
        return addItem(first, Number.parseInt(second, 10));
      case PROXY_CMD.SKIP_HOUR:
        // A missing, unreadable or zero argument counts as one hour: '0.5' passes 1800, '0' passes
        // 3600.
        mgrGameTimer.trySkipTime((Number.parseFloat(first) || 1) * 3600);
        return ERROR_CODE.SUCCESS;
      default:
        return ERROR_CODE.PARAM_ERROR;
    }
  }

  static useGroups(commands: readonly Command[]): void {
    // The codes are dropped, so a PARAM_ERROR doesn't keep later commands from running.
    for (const command of commands) CommandProxy.use(command);
  }
}

function addItem(itemId: string, amount: number): ERROR_CODE {
  // A missing amount is NaN too, and would otherwise reach `addItemAmount`, since NaN > 0 is
  // false.
  if (Number.isNaN(amount)) return ERROR_CODE.PARAM_ERROR;
  const isDone = amount > 0 ? grantWithTip(itemId, amount).length > 0 : mgrItems.addItemAmount(itemId, amount);
  return isDone ? ERROR_CODE.SUCCESS : ERROR_CODE.PARAM_ERROR;
}

// Declared under another name, so that the language's own `Proxy` stays visible here.
export { CommandProxy as Proxy };
