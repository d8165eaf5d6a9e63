/*
 * Serves the game's two clipboard commands and lends its copying to link sharing. Both directions
 * try the browser's asynchronous interface first and fall back when it throws: copying to a
 * selected text field, pasting to a prompt.
 */
import { FAILURE, type Feature, SUCCESS } from './Host';

// A page that was opened over plain HTTP has no clipboard interface, and a browser may refuse it anywhere.

function copyBySelection(text: string): boolean {
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true });
  field.style.cssText = 'position: fixed; opacity: 0';
  document.body.append(field);
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  return isCopied;
}

export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyBySelection(text);
  }
}

async function pasteText(): Promise<string | null> {
  try {
    // Without the await, a rejected read would slip past the catch and the prompt would never
    // open.
    return await navigator.clipboard.readText();
  } catch {
    return prompt('请在这里粘贴');
  }
}

export function clipboard(): Feature {
  return {
    channelInfo: { isSupportClipboardData: true },
    commands: {
      '/c/setClipboardData': async ({ clipboardData }) => ({
        code: (await copyText(`${clipboardData}`)) ? SUCCESS : FAILURE,
        clipboardData,
      }),
      '/c/getClipboardData': async () => {
        const clipboardData = await pasteText();
        // Null means that the prompt was dismissed; an empty text still counts as success.
        return clipboardData === null ? { code: FAILURE } : { code: SUCCESS, clipboardData };
      },
    },
  };
}
