import { copyText } from './clipboard';
import { FAILURE, type Feature, type Host, SUCCESS } from './Host';
import { openShareSheet } from './shareSheet';

const TITLE = '维斯寇拉';
const INVITATION = '来和我一起闯关吧！';
const COUNT_KEY = 'vesqora_shares';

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

async function shareLink(): Promise<boolean> {
  const url = location.origin + location.pathname;
  const outcome = await openShareSheet({ title: TITLE, text: INVITATION, url });
  if (outcome !== 'unavailable') return outcome === 'shared';

  const isCopied = await copyText(`${TITLE}：${INVITATION} ${url}`);
  showNotice(isCopied ? '链接已复制，发给好友吧' : '没能复制链接');
  return isCopied;
}

// A browser may refuse its storage. The count then lasts for this visit.

function readCount(): number {
  try {
    return Number(localStorage.getItem(COUNT_KEY)) || 0;
  } catch {
    return 0;
  }
}

function writeCount(count: number): void {
  try {
    localStorage.setItem(COUNT_KEY, String(count));
  } catch (error) {
    console.warn('The count of shares could not be stored.', error);
  }
}

/** Shares the page's address through the share sheet, or else the clipboard, and counts that for the invite rewards. */
export function linkSharing(): Feature {
  if (!('share' in navigator || 'clipboard' in navigator || document.queryCommandSupported('copy'))) return {};

  let host: Host;
  let count = readCount();
  const total = () => ({ code: SUCCESS, result: count });
  return {
    channelInfo: { isShareEnabled: true },
    switches: { b_invaite_reward: 'true' },
    start(started) {
      host = started;
    },
    commands: {
      '/c/queryShare': total,
      '/c/openShare': async () => {
        if (!(await shareLink())) return { code: FAILURE };
        count += 1;
        writeCount(count);
        // The invite list asks only as it opens.
        host.tell('/c/queryShareResult', total());
        return { code: SUCCESS };
      },
    },
  };
}
