import type { AdPlayer } from './rewardedAds';

const SECONDS = 5;
/** A click that follows another sooner than this was not meant for the card, but for what it covers. */
const PAUSE_MS = 450;

const STYLE = `
  .breather { width: min(72vw, 300px); padding: 24px; background: #fff4dc; border: 6px solid #3b3c86;
    border-radius: 22px; box-shadow: 0 0 0 4px #ffc94a, 0 0 0 7px #2a1b3d;
    font: 20px "Vesqora Display", sans-serif; color: #4a2f3a; text-align: center; }
  .breather[open] { animation: breather-pop 0.3s cubic-bezier(0.3, 1.5, 0.6, 1); }
  @keyframes breather-pop { from { transform: scale(0.7); opacity: 0; } }
  .breather::backdrop { background: #1c1440d9; }
  .breather h2 { margin: 0; font-size: 26px; font-weight: normal; outline: none; }
  .breather b { display: block; margin: 10px; font-size: 72px; font-weight: normal; color: #ee4b35; }
  .breather p { margin: 0 0 18px; font-size: 16px; color: #96725c; }
  .breather button { padding: 10px 26px; font: inherit; color: #fff8e4; background: #5a5fb8; cursor: pointer;
    border: 3px solid #2a1b3d; border-radius: 14px; box-shadow: 0 4px #2a1b3d; }
`;

const CARD = `
<h2 tabindex="-1" autofocus>歇口气</h2>
<b role="timer"></b>
<p>数到零，奖励就归你</p>
<button>放弃奖励</button>`;

/**
 * A plain page has no ads to show: a short countdown takes their place, and pays nothing when it is closed early.
 * As a modal dialog it also gives way to Escape and to a phone's back key.
 */
export const showAdCard: AdPlayer = onEnd => {
  // Some blockers hide whatever has the class "ad".
  const card = Object.assign(document.createElement('dialog'), { className: 'breather', innerHTML: CARD });
  let secondsLeft = SECONDS;
  const showSeconds = () => card.querySelector('b')?.replaceChildren(`${secondsLeft}`);
  showSeconds();
  document.body.append(card);
  // A page's security policy may forbid a style element.
  const style = new CSSStyleSheet();
  style.replaceSync(STYLE);
  document.adoptedStyleSheets.push(style);
  card.showModal();

  const countdown = setInterval(() => {
    if (document.hidden) return;
    secondsLeft -= 1;
    if (secondsLeft > 0) showSeconds();
    else card.close();
  }, 1000);
  let lastClick = performance.now();
  const isQuick = ({ timeStamp }: Event) => {
    const pause = timeStamp - lastClick;
    lastClick = timeStamp;
    return pause < PAUSE_MS;
  };
  // Without a form, since a frame may forbid those.
  card.addEventListener('click', event => {
    if (!isQuick(event) && event.target instanceof HTMLButtonElement) card.close();
  });
  card.addEventListener('close', () => {
    clearInterval(countdown);
    card.remove();
    document.adoptedStyleSheets = document.adoptedStyleSheets.filter(sheet => sheet !== style);
    onEnd(secondsLeft <= 0);
  });
};
