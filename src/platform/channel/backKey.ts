import { input } from '@/engine/input/input';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';

/** In a browser the key belongs to the page, whose host reports it as a life-cycle message. */
export function listenToBackKey(onBack: () => void): void {
  if (world.platform.isBrowser) {
    log.warn("ChannelManager.registerKeyboardListener browser can't register.");
    return;
  }
  const listener = (source: string) => (event: { key: string }) => {
    if (event.key !== 'MOBILE_BACK' && event.key !== 'ESCAPE') return;
    log.log('  call onClickBack from %s', source, event.key);
    onBack();
  };
  input.on('key-down', listener('onSystemKeyDown'));
  input.on('key-repeat', listener('onSystemKeyPressing'));
}
