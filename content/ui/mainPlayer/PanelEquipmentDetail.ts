import { closeHint } from '../kit/frames';
import { dialog, FLAG, instance, row } from '../kit/objects';

const CARD = 'ui://mainPlayer/CustomEquipmentDetail';

export default dialog({ size: [692, 628], opaque: false, controllers: { bHaveCur: FLAG, bHaveNew: FLAG } }, [
  row('', { centerX: 0, top: 0, gap: 12 }, [
    instance('CC_nodeCur', CARD, { show: { bHaveCur: true } }),
    instance('CC_nodeNew', CARD, { show: { bHaveNew: true } }),
  ]),
  closeHint(),
]);
