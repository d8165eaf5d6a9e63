import { input, type KeyInput } from '@/engine/input/input';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';

/** In the order in which a descriptor names them. Those of the right hand are ordinary keys. */
const MODIFIER_PREFIXES = new Map([
  ['CTRL_LEFT', 'ctrl+'],
  ['ALT_LEFT', 'alt+'],
  ['SHIFT_LEFT', 'shift+'],
]);

/** Puts the keyboard on the bus, as descriptors such as "ctrl+shift+a". */
export class DebugKeys {
  private readonly held = new Set<string>();

  /** Calling it again adds no second listener. */
  listen(): void {
    input.on('key-down', this.onKeyDown, this);
    input.on('key-up', this.onKeyUp, this);
  }

  private onKeyDown({ key }: KeyInput): void {
    if (MODIFIER_PREFIXES.has(key)) {
      this.held.add(key);
      return;
    }
    const descriptor = this.describe(key);
    log.log('onKeyDown', descriptor);
    if (descriptor === 'ctrl+g') MsgHandler.sendMsg('MSG_CANCEL_GUIDE');
    MsgHandler.sendMsg('MSG_DEBUG_KEY_DOWN', descriptor);
  }

  private onKeyUp({ key }: KeyInput): void {
    if (MODIFIER_PREFIXES.has(key)) this.held.delete(key);
    else MsgHandler.sendMsg('MSG_DEBUG_KEY_UP', this.describe(key));
  }

  private describe(key: string): string {
    const prefixes = [...MODIFIER_PREFIXES].map(([modifier, prefix]) => (this.held.has(modifier) ? prefix : ''));
    const shortName = /^(?:KEY|NUM|DIGIT)_(.*)/.exec(key)?.[1].toLowerCase();
    return prefixes.join('') + (shortName ?? key);
  }
}
