/*
 * Builds a headless game with the foundation reset and its upward calls bound to recorders. Texts
 * meant for the player are gathered in `shown`, requests to the layers above in `asked`, and the
 * buttons of prompts wait in `buttons` until the test presses them.
 */
import { type HeadlessOptions, HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { resetFoundation } from '@/foundation/resetFoundation';
import { Storage } from '@/foundation/Storage';
import { bindUpperLayers, type UpperLayers } from '@/foundation/upperLayers';

/** Starts the foundation alone. The test stands where the screens and the host would, and sees what reaches them. */
export function launchFoundation(options: HeadlessOptions = {}, layers: Partial<UpperLayers> = {}) {
  const shown: string[] = [];
  const buttons: ((() => unknown) | null | undefined)[] = [];
  const asked: string[] = [];
  const prompt = (text: string, button?: (() => unknown) | null) => {
    shown.push(text);
    buttons.push(button);
    return null;
  };

  const game = new HeadlessWorld(options).start(() => {
    resetFoundation();
    // These are the defaults. The test's own layers are spread last, so they replace single
    // answers.
    bindUpperLayers({
      resetGuide: () => Storage.setData('guide', null),
      reloadGuide: () => {},
      returnToMainScreen: () => asked.push('main screen'),
      renewMainScreen: () => {},
      hasView: () => false,
      isPanel: () => false,
      openPanels: () => [],
      findTable: () => undefined,
      isPlatformH5: () => true,
      supportsCloudSave: () => true,
      requestCloudSave: question => asked.push(`copy ${question}`),
      uploadCloudSave: text => asked.push(`upload ${text}`),
      userLogin: () => asked.push('login'),
      reportEvent: (eventId, detail) => asked.push(`event ${eventId} ${detail}`),
      ...layers,
    });
    FrameworkAdapter.TipManager_showMsgTip = text => shown.push(text);
    FrameworkAdapter.TipManager_alertPrompt = (_title, text, _button, callback) => prompt(text, callback);
    // Only the accepting button is kept, so `pressButton` can't refuse a prompt.
    FrameworkAdapter.TipManager_alertPrompt2 = (_title, text, _no, _yes, _refuse, accept) => prompt(text, accept);
    Storage.init();
  });
  const logged = (text: string) => game.logs.filter(line => line.text.includes(text));
  // Takes the newest prompt first and each one once. A prompt without a button, or none at all,
  // does nothing.
  return { game, shown, asked, logged, pressButton: () => buttons.pop()?.() };
}
