import type { Feature, Host } from './Host';

/** An entry of our own in the page's history, so that the back key reaches the game before it leaves the page. */
const TRAP = 'vesqora';

function catchBackKey(host: Host): void {
  const { signal } = host;
  const onBack = () => host.tell('/c/lifeCycle', { lifeCycle: 'onBackPressed' });
  // Browsers skip entries that were added without a touch. It comes before the game's answer to that touch, such as leaving.
  const setTrap = () => history.state !== TRAP && history.pushState(TRAP, '');
  addEventListener('pointerup', setTrap, { signal, capture: true });
  addEventListener('popstate', () => history.state !== TRAP && onBack(), { signal });
  const onKey = ({ key, repeat, target }: KeyboardEvent) => {
    // In a text field or on the ad card the key ends only that.
    const isTaken = target instanceof Element && target.closest('input, textarea, dialog');
    if (key === 'Escape' && !repeat && !isTaken) onBack();
  };
  addEventListener('keydown', onKey, { signal });
}

function leavePage(): undefined {
  const steps = history.state === TRAP ? 3 : 2;
  // Drops the pages ahead, from which the player may have come back, so that the length counts only those behind.
  history.pushState(TRAP, '');
  if (history.length > steps) {
    history.go(-steps);
    return;
  }
  // With nowhere to go back to, an empty page is the way out. From the home screen nothing would lead back from there.
  const isOnHomeScreen = matchMedia('(display-mode: standalone)').matches;
  const leave = () => (isOnHomeScreen ? location.reload() : location.assign('about:blank'));
  // First takes back the entry that was added above, which would later pass for a page behind the game.
  addEventListener('popstate', leave, { once: true });
  history.back();
}

/** The page's life cycle: silence while it is hidden, the back key, and leaving. */
export function pageLife(): Feature {
  return {
    commands: { '/c/exitGame': leavePage },
    start(host) {
      document.addEventListener('visibilitychange', () => host.setSilent('hidden', document.hidden), {
        signal: host.signal,
      });
      catchBackKey(host);
    },
  };
}
