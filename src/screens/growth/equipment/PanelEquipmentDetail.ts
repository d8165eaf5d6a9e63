/*
 * Compares a given piece with the one worn on the same part. On load the item's row gives the
 * part, the manager gives the worn piece there, and the two results decide which of the two cards
 * are filled.
 */
import { db } from '@/config/db';
import type { EquipmentData } from '@/config/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomEquipmentDetail } from './CustomEquipmentDetail';

export interface PanelEquipmentDetailContext {
  equipmentData: EquipmentData;
}

/** A piece from the bag beside the one that is worn in its place. */
export class PanelEquipmentDetail extends defineView(
  PopupBase<PanelEquipmentDetailContext>,
  'ui://mainPlayer/PanelEquipmentDetail',
  () => ({
    CC_nodeCur: CustomEquipmentDetail,
    CC_nodeNew: CustomEquipmentDetail,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const unit = this.context.equipmentData;
    const worn = mgrEquipment.getEquipmentByPart(db.get_from_equipment_db(unit.itemId)?.part ?? '');
    // Compared by uuid, as two pieces of the same item are still different pieces. With nothing
    // worn the left side is undefined, so the piece counts as new; if it is the worn piece itself,
    // only nodeCur is filled.
    const isNew = worn?.param.uuid !== unit.param.uuid;
    this.setPage('bHaveCur', worn !== undefined);
    this.setPage('bHaveNew', isNew);
    if (worn) this.nodeCur.fillData(worn, true, this);
    if (isNew) this.nodeNew.fillData(unit, false, this);
  }
}
