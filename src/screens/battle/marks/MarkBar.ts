import { FIRST_GET_ALL_RUNE_IDS } from '@/battle/stage/constants';
import { db } from '@/config/db';
import type { MARK_TYPE } from '@/config/kinds';
import type { Point } from '@/engine/math/Vec2';
import { tween } from '@/engine/tween/Tween';
import { CTools } from '@/foundation/CTools';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import type { PanelGame } from '@/screens/battle/PanelGame';
import { mgrTreasure } from '@/systems/mgrTreasure';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { ViewManager } from '@/ui/ViewManager';
import type { CustomMark } from './CustomMark';

const RUNE_FLIGHT_SECONDS = 0.6;

/** A rune's picture, and the slots that it frees. */
interface RuneUnlock {
  picture: UiObject;
  slots: CustomMark[];
}

/** The five slots at the foot of the battle screen, with the links between them and the runes that free them. */
export class MarkBar {
  curEffMarks: readonly CustomMark[] = [];
  curLinkEffs: readonly UiLoader[] = [];
  private unlocks: readonly RuneUnlock[] = [];
  /** By link: the kind that it shows. */
  private readonly linkedKinds: (MARK_TYPE | null)[] = [];

  constructor(private readonly panel: PanelGame) {}

  bind(): void {
    const { mark1, mark2, mark3, mark4, mark5, rune1, rune2, rune3 } = this.panel;
    const { loadEffLink1, loadEffLink2, loadEffLink3, loadEffLink4 } = this.panel;
    this.curEffMarks = [mark1, mark2, mark3, mark4, mark5];
    this.curLinkEffs = [loadEffLink1, loadEffLink2, loadEffLink3, loadEffLink4];
    this.unlocks = [
      { picture: rune1, slots: [mark3] },
      { picture: rune2, slots: [mark2, mark4] },
      { picture: rune3, slots: [mark1, mark5] },
    ];
  }

  setVisible(visible: boolean): void {
    for (const part of [this.panel.bgBottom, ...this.curEffMarks, ...this.curLinkEffs]) part.visible = visible;
  }

  /** The lessons of the combos wait for the last kind of mark. */
  reportIfComplete(): void {
    const kinds = this.panel.gameController?.role?.markSystem?.getMarkTypeNum();
    if (kinds === this.unlocks.length) ViewManager.triggerViewEvent(this.panel, null, 'hasAllMarks');
  }

  /** Ready neighbours of one kind are joined, to show that one tap takes both. */
  updateLinks(): void {
    for (let index = 0; index < this.curLinkEffs.length; index += 1) {
      const link = this.curLinkEffs[index];
      const left = this.curEffMarks[index];
      const right = this.curEffMarks[index + 1];
      const kind = left.bWaitingClick && right.bWaitingClick && left.type === right.type ? left.type : null;
      link.visible = kind !== null;
      if (kind && kind !== this.linkedKinds[index]) link.url = db.get_from_mark_db(kind)?.linkEff;
      this.linkedKinds[index] = kind;
    }
  }

  /** A found rune flies to the middle slot, breaks the stones of its slots and becomes the hero's. */
  flyRune(runeIdx: number, screenPos: Point, onDone: () => void): void {
    const unlock: RuneUnlock | undefined = this.unlocks[runeIdx];
    if (!unlock) return;

    const { picture, slots } = unlock;
    const { x, y } = this.panel.mark3;
    const start = CTools.convertScreenPosToFguiPos(screenPos);
    const grant = () => {
      this.grantRune(FIRST_GET_ALL_RUNE_IDS[runeIdx]);
      onDone();
    };
    picture.setPosition(start.x, start.y - this.panel.safeArea.y);
    picture.setScale(1.4);
    picture.visible = true;
    tween(picture)
      .to(RUNE_FLIGHT_SECONDS, { x, y, scaleX: 1, scaleY: 1 }, { easing: 'backIn' })
      .call(() => {
        picture.visible = false;
        for (const slot of slots) slot.playUnlock(slot === slots.at(-1) ? grant : undefined);
      })
      .start();
  }

  /** A gift may have put the stone into the bag before its turn. Nothing else would ever take it out. */
  private grantRune(runeId: string): void {
    if (!mgrTreasure.isHaveTreasure(runeId)) mgrTreasure.addTreasure(runeId);
    const slotId = mgrTreasure.getNoneTreasureSlot();
    if (slotId !== undefined) mgrTreasure.wearTreasure(runeId, slotId);
    this.panel.gameController?.role?.markSystem?.init(mgrTreasure.wearedTreasures);
    MsgHandler.sendMsg(MESSAGE.MSG_ROLE_ENTRY_CHANGED);
    this.reportIfComplete();
  }
}
