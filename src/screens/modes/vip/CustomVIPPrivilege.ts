/*
 * Lists the attributes of one VIP level, chosen by the component's own "state" page, and marks
 * those that differ from the player's present level. The owner calls fillData again whenever the
 * level may have changed.
 */
import { db } from '@/config/db';
import { mgrVip } from '@/systems/mgrVip';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { CustomVIPOnePrivilege } from './CustomVIPOnePrivilege';

/**
 * A level without a row counts as one without privileges.
 */
const privilegesOf = (level: number) => db.get_from_vip_db(level, true)?.attributes ?? [];

/** The privileges of the player's VIP level or, on the page "next", of the one above. */
export class CustomVIPPrivilege extends defineView(CustomComponentBase, 'ui://vip/CustomVIPPrivilege', () => ({
  CC_labelVipLevel: UiText,
  CC_listPrivileges: UiList,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listPrivileges.setVirtual();
  }

  @requireResourceLoaded
  fillData(): void {
    const ownLevel = mgrVip.getVipLevel();
    const level = this.getController('state')?.selectedPage === 'next' ? ownLevel + 1 : ownLevel;
    const owned = privilegesOf(ownLevel);
    const shown = privilegesOf(level);
    this.labelVipLevel.text = `VIP${level}`;
    this.listPrivileges.setRenderer(CustomVIPOnePrivilege, (index, row) => {
      const [key, value] = shown[index];
      // Values are compared by position, so both levels must list their attributes in the same
      // order. An entry beyond the end of the owned list has no counterpart and counts as changed.
      row.fillData(key, value, value !== owned[index]?.[1]);
    });
    this.listPrivileges.numItems = shown.length;
  }
}
