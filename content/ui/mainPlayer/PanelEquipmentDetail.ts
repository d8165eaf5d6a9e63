import { closeHint } from '../kit/frames';
import { dialog, FLAG, instance } from '../kit/objects';

const CARD = 'ui://mainPlayer/CustomEquipmentDetail';

export default dialog({ size: [692, 628], opaque: false, controllers: { bHaveCur: FLAG, bHaveNew: FLAG } }, [
  instance('CC_nodeCur', CARD, { left: 0, top: 0, show: { bHaveCur: true } }),
  // Its place never changes, or a quick thumb would meet 分解 where 穿戴 has just been.
  instance('CC_nodeNew', CARD, { right: 0, top: 0, show: { bHaveNew: true } }),
  closeHint(),
]);
