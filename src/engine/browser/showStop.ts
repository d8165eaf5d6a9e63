/**
 * Builds a cover for the whole window from plain elements with inline styles, and appends it to
 * the body. Its id marks that a stop is already shown, which makes later calls return at once.
 * Nothing here takes the cover away but its button, by reloading the page.
 */
const ID = 'stop';

/** Covers the page with the first reason why the game has stopped, and a button that loads it anew. */
export function showStop(reason: string, reloadText: string): void {
  if (document.getElementById(ID)) return;

  const words = document.createElement('p');
  // Set as text, so markup in the reason is shown literally; `pre-line` keeps its line breaks.
  words.textContent = reason;
  words.style.cssText = 'margin: 0; max-width: 18em; line-height: 1.7; white-space: pre-line';

  const reload = document.createElement('button');
  reload.textContent = reloadText;
  reload.style.cssText = `
    padding: 12px 36px; border: 0; border-radius: 26px; cursor: pointer;
    background: #ffc94a; box-shadow: 0 4px 0 #c98a1e; color: #4a2a10; font: inherit; font-weight: bold;`;
  reload.addEventListener('click', () => location.reload());

  const cover = document.createElement('div');
  cover.id = ID;
  cover.setAttribute('role', 'alert');
  cover.style.cssText = `
    position: fixed; inset: 0; z-index: 2147483647; padding: 0 32px;
    display: grid; place-content: center; justify-items: center; gap: 28px;
    background: radial-gradient(circle at 50% 44%, #4a4d9f, #2e2e6b 55%, #1c1b47);
    color: #fff8e4; font: 18px "Vesqora Text", system-ui, sans-serif; text-align: center;`;
  cover.append(words, reload);
  document.body.append(cover);
}
