import { FAILURE, type Feature, type Fields, type Host, SUCCESS } from './Host';
import { openShareSheet } from './shareSheet';

/** MP4 first: every messenger plays it. */
const FORMATS = ['video/mp4;codecs=avc1', 'video/webm;codecs=vp8', 'video/webm', 'video/mp4'];
const FRAMES_A_SECOND = 30;
const BITS_A_SECOND = 4_000_000;
const LONGEST_SECONDS = 300;
/** A download must have begun before its address is withdrawn. */
const DOWNLOAD_MS = 60_000;

const STARTED = 1;
const STOPPED = 4;

/** Records the canvas until it is stopped or its time is up, and then hands over the file. */
function record(canvas: HTMLCanvasElement, mimeType: string, seconds: number, onEnd: (file: File) => void) {
  const stream = canvas.captureStream(FRAMES_A_SECOND);
  const recorder = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: BITS_A_SECOND });
  const [type] = mimeType.split(';');
  const chunks: Blob[] = [];
  const deadline = setTimeout(() => recorder.stop(), seconds * 1000);
  recorder.addEventListener('dataavailable', event => chunks.push(event.data));
  recorder.addEventListener('stop', () => {
    clearTimeout(deadline);
    for (const track of stream.getTracks()) track.stop();
    onEnd(new File(chunks, `vesqora.${type.split('/')[1]}`, { type }));
  });
  recorder.start();
  return recorder;
}

function download(file: File): void {
  const href = URL.createObjectURL(file);
  Object.assign(document.createElement('a'), { href, download: file.name }).click();
  setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_MS);
}

/** Records the game's picture, without sound, and hands it to the share sheet or else to the downloads. */
export function screenRecording(): Feature {
  const canRecord = 'MediaRecorder' in globalThis && 'captureStream' in HTMLCanvasElement.prototype;
  const mimeType = canRecord && FORMATS.find(format => MediaRecorder.isTypeSupported(format));
  if (!mimeType) return {};

  let host: Host;
  let recorder: MediaRecorder | undefined;
  let clip: File | undefined;

  const onEnd = (file: File) => {
    recorder = undefined;
    clip = file;
    const answer = file.size > 0 ? { code: STOPPED } : { code: FAILURE, msg: '没有录到画面' };
    host.tell('/c/recorderGameVideoResult', { action: 'stop', ...answer });
  };

  const start = (seconds: number): Fields => {
    const canvas = document.querySelector('canvas');
    if (!canvas) return { code: FAILURE, action: 'start' };
    // A game that has restarted finds its earlier recording still running.
    recorder ??= record(canvas, mimeType, seconds, onEnd);
    clip = undefined;
    return { code: STARTED, action: 'start' };
  };

  return {
    channelInfo: { isSupportRecordShare: true },
    start(started) {
      host = started;
    },
    commands: {
      '/c/recorderGameVideo': ({ action, durationTime }) => {
        if (action === 'start') return start(Number(durationTime) || LONGEST_SECONDS);
        if (action !== 'stop' || !recorder) return { code: FAILURE, action, msg: '没有正在进行的录屏' };
        // The answer follows when the file is complete.
        recorder.stop();
      },
      '/c/shareGameVideo': async () => {
        const file = clip;
        if (!file) return { code: FAILURE };
        const outcome = await openShareSheet({ files: [file] });
        if (outcome === 'unavailable') download(file);
        return { code: outcome === 'cancelled' ? FAILURE : SUCCESS };
      },
    },
  };
}
