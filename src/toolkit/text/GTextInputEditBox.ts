import { EditBox } from '@/engine/text/EditBox';

/** The edit box of a text input. It hears no touches itself: its field opens it. */
export class GTextInputEditBox extends EditBox {
  openKeyboard(): void {
    this.focus();
  }
}
