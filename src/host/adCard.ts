import type { AdPlayer } from './rewardedAds';

const SECONDS = 5;

const CARD = `
<style>
  .ad { position: fixed; inset: 0; z-index: 10; display: grid; place-items: center; background: #1c1440d9;
    font: 20px "Vesqora Display", sans-serif; color: #4a2f3a; text-align: center; user-select: none; }
  .ad > div { width: min(72vw, 300px); padding: 24px; background: #fff4dc; border: 6px solid #3b3c86;
    border-radius: 22px; box-shadow: 0 0 0 4px #ffc94a, 0 0 0 7px #2a1b3d; }
  .ad h2 { margin: 0; font-size: 26px; font-weight: normal; }
  .ad b { display: block; margin: 10px; font-size: 72px; font-weight: normal; color: #ee4b35; }
  .ad p { margin: 0 0 18px; font-size: 16px; color: #96725c; }
  .ad button { padding: 10px 26px; font: inherit; color: #fff8e4; background: #5a5fb8; cursor: pointer;
    border: 3px solid #2a1b3d; border-radius: 14px; box-shadow: 0 4px #2a1b3d; }
</style>
<div>
  <h2>歇口气</h2>
  <b></b>
  <p>倒计时结束即可领取奖励</p>
  <button type="button">放弃奖励</button>
</div>`;

/** A plain page has no ads to show: a short countdown takes their place, and pays nothing when it is closed early. */
export const showAdCard: AdPlayer = onEnd => {
  const card = Object.assign(document.createElement('div'), { className: 'ad', innerHTML: CARD });
  let secondsLeft = SECONDS;
  const showSeconds = () => card.querySelector('b')?.replaceChildren(`${secondsLeft}`);
  const end = (isWatched: boolean) => {
    clearInterval(countdown);
    card.remove();
    onEnd(isWatched);
  };
  const countdown = setInterval(() => {
    secondsLeft -= 1;
    if (secondsLeft > 0) showSeconds();
    else end(true);
  }, 1000);

  card.querySelector('button')?.addEventListener('click', () => end(false));
  showSeconds();
  document.body.append(card);
};
