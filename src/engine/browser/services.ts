import { makeCanvas } from '../render/canvases';
import { type KeyValueStorage, type Page, type Platform, toError, type World } from '../world';
import { showStop } from './showStop';

/** Where the storage is forbidden it reads as empty, and writing throws. */
export const storage: KeyValueStorage = {
  getItem(key) {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  },
  setItem: (key, value) => localStorage.setItem(key, value),
  removeItem: key => localStorage.removeItem(key),
};

/**
 * Asks the browser to spare the storage when it clears out sites. Safari and Chrome decide in silence, and may decide
 * otherwise at a later visit. Firefox would ask the player, and nothing but its name tells that beforehand.
 */
export function askToKeepStorage(): void {
  if (/Firefox\//.test(navigator.userAgent)) return;
  // A page that came over plain HTTP has no storage manager, and a refusal leaves all as it was.
  navigator.storage?.persist?.().catch(() => {});
}

/** A canvas takes colours as they were before they were multiplied by alpha. */
function toImageData(pixels: Uint8Array, width: number): ImageData {
  const data = new Uint8ClampedArray(pixels);
  for (let at = 0; at < data.length; at += 4) {
    const alpha = data[at + 3] || 255;
    data[at] *= 255 / alpha;
    data[at + 1] *= 255 / alpha;
    data[at + 2] *= 255 / alpha;
  }
  return new ImageData(data, width);
}

export const page: Page = {
  alert: text => window.alert(text),
  showStop,
  download(fileName, text) {
    const href = URL.createObjectURL(new Blob([text]));
    Object.assign(document.createElement('a'), { href, download: fileName }).click();
    URL.revokeObjectURL(href);
  },
  toDataUrl({ pixels, ...size }, width, height) {
    const whole = makeCanvas(size.width, size.height);
    if (pixels instanceof ImageBitmap) whole.drawImage(pixels, 0, 0);
    else if (pixels) whole.putImageData(toImageData(pixels, size.width), 0, 0);
    const stretched = makeCanvas(width, height);
    stretched.drawImage(whole.canvas, 0, 0, width, height);
    return stretched.canvas.toDataURL('image/png');
  },
};

export function detectPlatform(): Platform {
  const { userAgent, maxTouchPoints } = navigator;
  const isApple = /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && maxTouchPoints > 1);
  const isAndroid = /Android/.test(userAgent);
  const desktop = /Windows/.test(userAgent) ? 'windows' : 'other';
  const phone = isApple ? 'ios' : 'android';
  const isMobile = isApple || isAndroid;
  return { isNative: false, isBrowser: true, isMobile, isDebug: import.meta.env.DEV, os: isMobile ? phone : desktop };
}

export const http: World['http'] = ({ url, method, body, headers, timeoutSeconds }, done) => {
  const request = new AbortController();
  let abandoned = false;
  const timer =
    timeoutSeconds && setTimeout(() => request.abort(new Error(`${url}: timed out`)), timeoutSeconds * 1000);
  fetch(url, { method, body, headers, signal: request.signal })
    .then(async response => ({ status: response.status, bytes: new Uint8Array(await response.arrayBuffer()) }))
    .finally(() => clearTimeout(timer))
    .then(
      response => abandoned || done(null, response),
      thrown => abandoned || done(toError(thrown), null),
    );
  return () => {
    abandoned = true;
    request.abort();
  };
};

export const openSocket: World['openSocket'] = (url, listener) => {
  const socket = new WebSocket(url);
  socket.onopen = () => listener.onOpen();
  socket.onmessage = event => listener.onMessage(String(event.data));
  socket.onclose = () => listener.onClose();
  socket.onerror = () => listener.onError();
  return socket;
};
