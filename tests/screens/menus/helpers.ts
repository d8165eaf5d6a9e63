import { type Feature, SUCCESS } from '@/host/Host';
import type { Game } from '../../../tools/headless/Game';

/** A host's clipboard, which a test can read, fill and break. */
export class Clipboard implements Feature {
  text = '';
  code = SUCCESS;
  readonly commands: Feature['commands'] = {
    '/c/setClipboardData': ({ clipboardData }) => {
      this.text = `${clipboardData}`;
      return { code: this.code };
    },
    '/c/getClipboardData': () => ({ code: this.code, clipboardData: this.text }),
  };
}

/** Scrolls the open menu to an entry and taps it. */
export async function pick(game: Game, name: string): Promise<void> {
  await game.rest();
  const { listItems, context } = game.panel('PanelPickerBig');
  listItems.scrollToView(context.datas.findIndex(entry => entry.name === name));
  const row = listItems.children.find(cell => game.texts(cell).includes(name));
  if (!row) throw new Error(`The menu has no entry ${name}.`);
  await game.tap(row);
}
