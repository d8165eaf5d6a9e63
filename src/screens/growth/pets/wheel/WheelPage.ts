/*
 * Draws the prize wheel, takes payment for turns and spins the pointer to a result that is already
 * settled. turn restocks if needed, calls fill, draws, and passes the best win to showProgress;
 * when the spin is over, fill runs again to show what is left. middleOf measures the rows that
 * fill stored before the draw, so the pointer fits the sectors on screen even though the counts
 * have changed since.
 */
import { ITEM_ID } from '@/config/Const';
import type { ItemAmount } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import type { DropRow } from '@/config/tables/items';
import { tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import { numbered } from '@/screens/numbered';
import { DROP_MODE, type DropResult, mgrDrop } from '@/systems/mgrDrop';
import { mgrItems } from '@/systems/mgrItems';
import { canPay } from '@/systems/rules/costs';
import { sumOf } from '@/systems/rules/numbers';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import type { BoundMembers } from '@/ui/view/defineView';
import { fillEach } from '../fillEach';
import { CustomOneDrop, JACKPOT_QUALITY } from './CustomOneDrop';
import { CustomPetTurntableRatio } from './CustomPetTurntableRatio';

const WHEEL_ID = 'petTurntable';
const PRIZE_LINES = [1, 2, 3, 4, 5, 6, 7] as const;
/**
 * A dropIndex, not one of the numbers in PRIZE_LINES.
 */
const JACKPOT_INDEX = 6;
/** What `buttonTurnTen` draws, in spite of its name. */
export const MANY_TURNS = 5;
const SPIN_SECONDS = 2;

export const wheelMembers = () => ({
  ...numbered('CC_nodePetRatio', PRIZE_LINES, CustomPetTurntableRatio),
  CC_nodeContainer: UiComponent,
  CC_nodePoint: UiComponent,
  CC_buttonTurn: UiButton,
  CC_buttonTurnTen: UiButton,
  CC_buttonAddPetGold: UiButton,
  CC_labelTurnOnceCost: UiText,
  CC_labelTurnTenCost: UiText,
  CC_labelGoldNum: UiText,
});

/**
 * Sectors, chances and the pointer's goal all go by this sum, so they agree.
 */
const weightOf = (rows: readonly DropRow[]) => sumOf(rows, row => row.dropProbability);

/** The prize wheel. A prize is granted before the pointer turns, and shown when it has stopped. */
export class WheelPage {
  bTurning = false;
  /** The prizes as they are drawn on the wheel. They stay so from a draw to the end of its spin. */
  private rows: DropRow[] = [];
  private readonly sectors: CustomOneDrop[] = [];

  constructor(private readonly view: BoundMembers<ReturnType<typeof wheelMembers>>) {}

  fill(): void {
    const { view, sectors } = this;
    const rows = mgrDrop.getDropRowDatas(WHEEL_ID, DROP_MODE.LIMITTABLE);
    const total = weightOf(rows);
    this.rows = rows;
    // splice cuts off and returns the sectors beyond the number of rows, if there are any; the
    // others are reused below.
    for (const surplus of sectors.splice(rows.length)) surplus.dispose();
    rows.forEach((row, index) => {
      sectors[index] ??= view.nodeContainer.addChild(new CustomOneDrop());
      sectors[index].fillData(row, weightOf(rows.slice(0, index)), total);
    });

    const lines = PRIZE_LINES.map(number => view[`nodePetRatio${number}`]);
    fillEach(lines, rows, (line, row) => line.fillData(row, row.dropProbability / total));
    this.update();
  }

  update(): void {
    const { amount } = mgrDrop.getPrice(WHEEL_ID);
    this.view.labelTurnOnceCost.text = `${amount}`;
    this.view.labelTurnTenCost.text = `${amount * MANY_TURNS}`;
    this.view.labelGoldNum.text = `${mgrItems.getItemAmount(ITEM_ID.PET_COIN)}`;
  }

  /** Says so, if the wheel is turning. */
  refusesInput(): boolean {
    if (this.bTurning) mgrTip.showMsgTip('正在转动转盘！');
    return this.bTurning;
  }

  openShop(): void {
    if (!this.refusesInput()) ViewManager.openPanel(Panels.PanelShop);
  }

  turn(times: number): void {
    if (this.bTurning) return;
    // A jackpot still on the count means the wheel has to be restocked first, so that fill and the
    // draw work with the new stock.
    if (mgrDrop.getRowDropCount(WHEEL_ID, JACKPOT_INDEX) > 0) restock();
    this.fill();

    const { itemId, amount } = mgrDrop.getPrice(WHEEL_ID);
    // The price of all turns is checked before the first draw, since each draw pays for itself and
    // the coins could otherwise run out halfway.
    const isAffordable = canPay([[itemId, amount * times]]);
    const wins = isAffordable ? draw(times) : [];
    if (wins.length === 0) {
      const lackOfCoins = times > 1 ? '宠物币不足，无法五连！' : '宠物币不足！';
      mgrTip.showMsgTip(isAffordable && this.rows.length === 0 ? '转盘已经空啦！' : lackOfCoins);
      return;
    }
    // Among equal qualities the first win stays. The pointer stops at this one, while the tip
    // lists the items of all wins.
    const best = wins.reduce((sofar, win) => (win.quality > sofar.quality ? win : sofar));
    if (best.quality >= JACKPOT_QUALITY) restock();
    this.showProgress(
      best.dropIndex,
      wins.flatMap(win => win.items),
    );
  }

  private showProgress(dropIndex: number, items: ItemAmount[]): void {
    const { nodePoint, nodeContainer } = this.view;
    const rotation = this.middleOf(dropIndex) + 720 + nodeContainer.rotation;
    this.bTurning = true;
    // Puts the pointer at the same angle one turn back, so that it goes forward by more than two
    // full turns. With an unrotated container, a pointer at 810 becomes -270, and a prize at 90
    // degrees gives the goal 810 again, three turns on.
    nodePoint.rotation = (nodePoint.rotation % 360) - 360;
    tween<UiObject>(nodePoint)
      .to(SPIN_SECONDS, { rotation }, { easing: 'sineOut', onUpdate: rattling(nodePoint, this.sectors) })
      .call(() => mgrTip.addGotItemTips(items))
      .delay(0.5)
      .call(() => {
        this.bTurning = false;
        this.fill();
      })
      .start();
  }

  /** Degrees from the top of the wheel to the middle of a prize's sector. */
  private middleOf(dropIndex: number): number {
    // Weights 10, 30 and 60 put the middle of the second prize at (10 + 15) / 100 * 360 = 90
    // degrees. This matches the sectors as long as the rows stand in rising dropIndex.
    const before = weightOf(this.rows.filter(row => row.dropIndex < dropIndex));
    const own = weightOf(this.rows.filter(row => row.dropIndex === dropIndex));
    return ((before + own / 2) / weightOf(this.rows)) * 360;
  }
}

function restock(): void {
  mgrDrop.resetRowDropCount(WHEEL_ID, -1);
}

/** Pays and grants. Draws that won nothing are left out. */
function draw(times: number): DropResult[] {
  return Array.from({ length: times }, () => mgrDrop.drop(WHEEL_ID)).filter(result => result.dropIndex >= 0);
}

/** Makes a turning pointer catch on each line between two sectors. */
function rattling(pointer: UiComponent, sectors: readonly UiObject[]): () => void {
  // Each term rises by one when the pointer passes the start of that sector. With sectors at 0 and
  // 90, a pointer moving from 80 to 100 takes the sum from -1 to 0.
  const linesPassed = () => sumOf(sectors, sector => Math.floor((pointer.rotation - sector.rotation) / 360));
  // Taken after showProgress has set the pointer back; any earlier, that jump would count as a
  // line passed.
  let passed = linesPassed();
  return () => {
    if (linesPassed() === passed) return;
    passed = linesPassed();
    mgrSound.playSound('tick');
    pointer.playTransition('nudge');
  };
}
