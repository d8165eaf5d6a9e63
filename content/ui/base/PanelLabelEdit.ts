import { button } from '../kit/buttons';
import { frame } from '../kit/frames';
import { panel, row } from '../kit/objects';
import { inputField } from '../kit/widgets';

// It opens without motion: the platform's field is laid over the input at once.
export default panel({ size: [600, 292] }, [
  frame(),
  inputField('CC_inputText', { at: [40, 46], size: [520, 76] }),
  row('', { centerX: 0, top: 160, gap: 14 }, [
    button('CC_buttonCopy', '复制', { color: 'blue', width: 120 }),
    button('CC_buttonPaste', '粘贴', { color: 'blue', width: 120 }),
    button('CC_buttonInput', '输入', { width: 120 }),
    button('CC_buttonSure', '确定', { color: 'gold', width: 120 }),
  ]),
]);
