import { UiButton } from '@/toolkit/components/UiButton';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiText } from '@/toolkit/text/UiText';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';

/** Answering true keeps the prompt open. */
export type PromptCallback = (() => unknown) | null | undefined;

export interface PromptContext {
  title?: string;
  content: string;
  btnTexts: string[];
  callbacks: PromptCallback[];
}

/** A question with up to two answers. Only its buttons close it. */
export class PanelPrompt extends defineView(CustomPanelBase<PromptContext>, 'ui://base/PanelPrompt', () => ({
  cc_groupLayout: UiGroup,
  cc_button1: UiButton,
  cc_button2: UiButton,
  cc_labeContent: UiText,
})) {
  /** The latest prompt, for as long as it lives. */
  static ins: PanelPrompt | null = null;

  override readonly PANEL_NAME = '通用提示';

  constructor(context?: PromptContext) {
    super(context);
    PanelPrompt.ins = this;
    // Over whatever opens later: time stands still until it is answered.
    this.sortingOrder = 1;
  }

  override isTimeStop(): boolean {
    return true;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labeContent.text = this.context.content || '内容';
    for (const [index, button] of [this.button1, this.button2].entries()) {
      button.title = this.context.btnTexts[index] ?? '';
      button.visible = button.title !== '';
    }
    this.groupLayout.ensureLayout();
    // A long text has made the dialog higher.
    this.adapterResolution();
  }

  override onDestroy(): void {
    super.onDestroy();
    if (PanelPrompt.ins === this) PanelPrompt.ins = null;
  }

  onClickButton1(): void {
    this.answer(0);
  }

  onClickButton2(): void {
    this.answer(1);
  }

  private answer(index: number): void {
    if (this.context.callbacks[index]?.() !== true) this.close();
  }
}
