const ID = 'notice';

/** Tells what the game is waiting for, in a line at the top of the page that takes no touches. Null removes it. */
export function showNotice(text: string | null): void {
  const shown = document.getElementById(ID);
  if (text === (shown?.textContent ?? null)) return;
  shown?.remove();
  if (text === null) return;

  const line = Object.assign(document.createElement('div'), { id: ID, textContent: text });
  line.setAttribute('aria-live', 'polite');
  line.style.cssText = `
    position: fixed; z-index: 2; top: calc(12px + env(safe-area-inset-top)); left: 50%; transform: translateX(-50%);
    padding: 6px 16px; border-radius: 16px; white-space: nowrap; pointer-events: none;
    background: #1c1b47e0; color: #fff8e4; font: 14px "Vesqora Text", system-ui, sans-serif;`;
  document.body.append(line);
}
