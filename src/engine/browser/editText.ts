import { screen } from '../screen';
import type { TextEditRequest } from '../world';

/** The game asks for codes and passwords, which a keyboard must not improve. */
const AS_TYPED = { autocapitalize: 'none', autocorrect: 'off', autocomplete: 'off', spellcheck: 'false' };

/** Lays a real field over the canvas, so that keyboards and input methods work as everywhere. */
export function editText(canvas: HTMLCanvasElement, request: TextEditRequest): () => void {
  const field = document.createElement(request.multiline ? 'textarea' : 'input');
  const element: HTMLElement = field;
  field.value = request.text;
  for (const [name, value] of Object.entries(AS_TYPED)) field.setAttribute(name, value);
  if (request.password) field.setAttribute('type', 'password');
  if (request.maxLength > 0) field.maxLength = request.maxLength;
  const place = () => {
    const { left, bottom, width } = canvas.getBoundingClientRect();
    const ratio = width / screen.frameSize.width;
    const { area, fontSize } = request.locate();
    field.style.cssText = `
      position: fixed; box-sizing: border-box; margin: 0; padding: 0 1px; border: 0; outline: 0; resize: none;
      left: ${left + area.x * ratio}px; top: ${bottom - area.yMax * ratio}px;
      width: ${area.width * ratio}px; height: ${area.height * ratio}px;
      background: none; color: ${request.color}; text-align: ${request.align};
      font: ${fontSize * ratio}px "${request.font}", system-ui, sans-serif;`;
  };
  place();

  const listening = new AbortController();
  const options = { signal: listening.signal };
  let reported = request.text;
  const report = () => {
    if (field.value === reported) return;
    reported = field.value;
    request.onChange(reported);
  };
  const onKey = (event: KeyboardEvent) => {
    event.stopPropagation();
    if (event.key === 'Enter' && !event.isComposing && !request.multiline) request.onReturn();
  };
  // While a Chinese word is being composed the field holds its spelling, which is not yet text.
  element.addEventListener('input', event => (event instanceof InputEvent && event.isComposing) || report(), options);
  element.addEventListener('compositionend', report, options);
  element.addEventListener('keydown', onKey, options);
  element.addEventListener('blur', request.onEnd, options);
  canvas.addEventListener('pointerdown', request.onEnd, options);
  window.addEventListener('resize', place, options);
  document.body.append(field);
  field.focus();

  return () => {
    listening.abort();
    field.remove();
  };
}
