import { copyText } from './clipboard';
import { FAILURE, type Feature, type Host, SUCCESS } from './Host';
import { openShareSheet } from './shareSheet';

const TITLE = '维斯寇拉';
const INVITATION = '来和我一起闯关吧！';
const ONCE_A_DAY = '邀请每天只计一次';
const COUNT_KEY = 'vesqora_shares';
const DAY_KEY = 'vesqora_shared_on';

/** The days on which the game was shared, and the last of them. */
interface Tally {
  count: number;
  lastDay: string;
}

const NOTICE_MS = 2500;
const NOTICE_STYLE = `position: fixed; z-index: 10; top: 6%; left: 50%; translate: -50%; padding: 10px 22px;
  font: 18px "Vesqora Display", sans-serif; white-space: nowrap; color: #fff8e4; background: #3b3c86;
  border: 3px solid #ffc94a; border-radius: 14px; pointer-events: none`;

function showNotice(text: string): void {
  const notice = Object.assign(document.createElement('div'), { role: 'status', textContent: text });
  notice.style.cssText = NOTICE_STYLE;
  document.body.append(notice);
  setTimeout(() => notice.remove(), NOTICE_MS);
}

async function shareLink(willCount: boolean): Promise<boolean> {
  const url = location.origin + location.pathname;
  const outcome = await openShareSheet({ title: TITLE, text: INVITATION, url });
  if (outcome === 'shared' && !willCount) showNotice(ONCE_A_DAY);
  if (outcome !== 'unavailable') return outcome === 'shared';

  const isCopied = await copyText(`${TITLE}：${INVITATION} ${url}`);
  showNotice(isCopied ? `链接已复制，${willCount ? '发给好友吧' : ONCE_A_DAY}` : '没能复制链接');
  return isCopied;
}

// A browser may refuse its storage. The count then lasts for this visit.

function readTally(): Tally {
  try {
    return { count: Number(localStorage.getItem(COUNT_KEY)) || 0, lastDay: localStorage.getItem(DAY_KEY) ?? '' };
  } catch {
    return { count: 0, lastDay: '' };
  }
}

function writeTally({ count, lastDay }: Tally): void {
  try {
    localStorage.setItem(COUNT_KEY, String(count));
    localStorage.setItem(DAY_KEY, lastDay);
  } catch (error) {
    console.warn('The count of shares could not be stored.', error);
  }
}

/**
 * Shares the page's address through the share sheet, or else the clipboard. A page can't tell whether a friend came,
 * so a day's first share counts as an invitation.
 */
export function linkSharing(): Feature {
  if (!('share' in navigator || 'clipboard' in navigator || document.queryCommandSupported('copy'))) return {};

  let host: Host;
  let tally = readTally();
  const total = () => ({ code: SUCCESS, result: tally.count });
  return {
    channelInfo: { isShareEnabled: true },
    switches: { b_invaite_reward: 'true' },
    start(started) {
      host = started;
    },
    commands: {
      '/c/queryShare': total,
      '/c/openShare': async () => {
        const today = new Date().toDateString();
        if (!(await shareLink(tally.lastDay !== today))) return { code: FAILURE };
        if (tally.lastDay !== today) tally = { count: tally.count + 1, lastDay: today };
        writeTally(tally);
        // The invite list asks only as it opens.
        host.tell('/c/queryShareResult', total());
        return { code: SUCCESS };
      },
    },
  };
}
