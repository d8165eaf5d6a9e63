/*
 * Runs the merging of gemstones on the view it is given. Its state is the three candidates, the
 * bag list without them and the sky stone switch. Picking a stone or clicking a petal changes the
 * candidates and then redraws petals, preview, chance and list from that state. A merge hands the
 * candidates to mgrGemstone, shows the outcome and empties the petals. The method build sets up
 * the list and touch handlers, so it has to come before the first fill.
 */
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { GemstoneData } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import { mgrSound } from '@/foundation/mgrSound';
import { ResultEffect } from '@/screens/growth/effects/ResultEffect';
import { THREE } from '@/screens/numbered';
import { toPercent } from '@/screens/percent';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { bestFirst, qualityOf } from '@/systems/rules/quality';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { CustomGemstone } from './CustomGemstone';
import { showGemstone } from './gemstoneLook';
import type { PanelGemstone } from './PanelGemstone';

const NEEDS_THREE_ALIKE = '合成需要3个同品阶的宝石！';
const NO_SKY_STONE = '天工石不足！';

const skyStones = () => mgrItems.getItemAmount(ITEM_ID.SKY_GEMSTONE);

/** The lotus's page: three stones of one quality on its petals may become one of the next. */
export class MergePage {
  /**
   * The stones of listGemstone2 in the order shown. Renderer and click handler look them up by
   * index, so refreshList replaces this array before it sets numItems.
   */
  private gemstoneDatas2: GemstoneData[] = [];
  /** By petal. */
  private readonly willMergeGemstones: (GemstoneData | undefined)[] = [undefined, undefined, undefined];
  /**
   * Can stay on only while a sky stone is in the bag and the merge is no exchange; refreshSkyStone
   * enforces both.
   */
  private bUseSkyStone = false;
  private failure: ResultEffect | undefined;

  constructor(private readonly view: PanelGemstone) {}

  /** The quality that all candidates share; none without a candidate. */
  private get quality(): number | undefined {
    // One candidate can stand for all, because pick refuses a stone of another quality while a
    // petal is filled.
    const first = this.willMergeGemstones.find(stone => stone !== undefined);
    return first && qualityOf(first);
  }

  /** Above the highest quality there is none, so its stones only become another one of it. */
  private get isExchange(): boolean {
    // If the highest quality were 6, three stones of 6 would look for row 7, find none and count
    // as an exchange.
    return this.quality !== undefined && !db.get_gemstone_quality_db()[this.quality + 1];
  }

  private get isComplete(): boolean {
    return !this.willMergeGemstones.includes(undefined);
  }

  build(): void {
    const { view } = this;
    view.listGemstone2.setVirtual();
    view.listGemstone2.setRenderer(CustomGemstone, (index, cell) => cell.fillData(this.gemstoneDatas2[index]));
    view.listGemstone2.onClickItem(index => this.pick(this.gemstoneDatas2[index]));
    // Positions count from 0 and petals from 1: position 0 belongs to loaderMergeStone1. A click
    // on a petal empties it.
    for (const [position, petal] of THREE.entries()) {
      FguiTools.registerTouchHandler(view[`loaderMergeStone${petal}`], event => {
        if (event.bClicked) this.place(position, undefined);
      });
    }
    this.failure = new ResultEffect(view);
  }

  fill(): void {
    this.willMergeGemstones.fill(undefined);
    this.refresh();
  }

  switchSkyStone(): void {
    // Only switching on needs a stone in the bag; switching off does not.
    if (!this.bUseSkyStone && skyStones() < 1) {
      this.tell(NO_SKY_STONE);
      return;
    }
    this.bUseSkyStone = !this.bUseSkyStone;
    // During an exchange this turns the switch straight off again.
    this.refreshSkyStone();
  }

  /** Shows the bag as it is now. The petals keep their stones. */
  refresh(): void {
    this.refreshCandidates();
    this.refreshPreview();
    this.refreshSkyStone();
    this.refreshList();
  }

  /** Shows the sky stones, their switch, and the chance that follows from it. */
  private refreshSkyStone(): void {
    const { view } = this;
    // An exchange is certain without one.
    if (skyStones() < 1 || this.isExchange) this.bUseSkyStone = false;
    view.labelSkyStoneNum.text = `${skyStones()}`;
    view.nodeUseStone.visible = this.bUseSkyStone;
    view.labelSuccessRatio.text = `${toPercent(this.chance())}%`;
  }

  merge(): void {
    // If both the petals and the sky stone fall short, the tip about three stones wins.
    if (!this.isComplete || (this.bUseSkyStone && skyStones() < 1)) {
      this.tell(this.isComplete ? NO_SKY_STONE : NEEDS_THREE_ALIKE);
      return;
    }
    const result = mgrGemstone.mergeGemstone(this.willMergeGemstones, this.bUseSkyStone);
    // An undefined result shows nothing, but the petals are emptied and the bag is read again all
    // the same.
    if (result !== undefined) this.showResult(result);
    this.fill();
  }

  private showResult(result: ERROR_CODE): void {
    // Fetched from the manager, as mergeGemstone returns only the result code.
    const itemData = mgrGemstone.lastMergeGemstone;
    this.view.playTransition('merge');
    if (result === ERROR_CODE.SUCCESS && itemData) {
      ViewManager.openPanel(Panels.PanelMergeSuccess, { itemData });
      return;
    }
    this.failure?.play(result);
    mgrSound.playSound('strengthen_fail');
  }

  /** In its usual place a tip would lie on the switch and the button that he needs next. */
  private tell(text: string): void {
    // The centre of the box is in global coordinates and has to be converted to those of the view
    // before the tip is placed there.
    const { x, y } = FguiTools.getGlobalBoundingBox(this.view.loaderMergeStone).center;
    mgrTip.showMsgTip(text, this.view.globalToLocal(x, y));
  }

  private chance(): number {
    const { quality } = this;
    // Until all three petals are filled the chance reads 0.
    return this.isComplete && quality !== undefined ? mgrGemstone.getMergeChance(quality, this.bUseSkyStone) : 0;
  }

  private pick(stone: GemstoneData): void {
    // The first stone sets the quality for the others. This check comes before the one for full
    // petals, so a stone of another quality always brings the tip, while a fitting fourth stone is
    // silently ignored.
    if (this.quality !== undefined && this.quality !== qualityOf(stone)) {
      this.tell(NEEDS_THREE_ALIKE);
      return;
    }
    if (this.isComplete) return;
    // Takes the first empty petal: with petals 1 and 3 filled, the index is 1 and the stone goes
    // to petal 2.
    this.place(this.willMergeGemstones.indexOf(undefined), stone);
    mgrSound.playSound('equip');
  }

  private place(position: number, stone: GemstoneData | undefined): void {
    this.willMergeGemstones[position] = stone;
    this.refresh();
  }

  private refreshCandidates(): void {
    for (const [position, petal] of THREE.entries()) {
      const stone = this.willMergeGemstones[position];
      const icon = this.view[`loaderMergeStone${petal}`];
      const setting = this.view[`loaderKuangEff${petal}`];
      showGemstone(icon, setting, stone);
      icon.visible = stone !== undefined;
      setting.visible = stone !== undefined;
    }
  }

  /** Only the quality of the result is known beforehand. */
  private refreshPreview(): void {
    const { view, quality, isExchange } = this;
    // A rise previews the next quality, so stones of 3 show row 4; an exchange previews its own.
    // Without a candidate the row is null, the page is 'none' and both urls are cleared.
    const row = quality === undefined ? null : db.get_from_gemstone_quality_db(isExchange ? quality : quality + 1);
    const outcome = isExchange ? 'exchange' : 'rise';
    view.setPage('outcome', row ? outcome : 'none');
    view.loaderMergeStone.url = row?.mergeIcon;
    view.loaderMergeKuangEff.url = row?.kuangEff;
  }

  private refreshList(): void {
    const picked = this.willMergeGemstones.map(stone => stone?.param.uuid);
    // Stones on the petals leave the list by uuid, so one stone cannot fill two petals, while
    // others of the same item stay available.
    this.gemstoneDatas2 = bestFirst(mgrGemstone.getGemstones()).filter(stone => !picked.includes(stone.param.uuid));
    this.view.listGemstone2.numItems = this.gemstoneDatas2.length;
    this.view.nodeNoGemstone2.visible = this.gemstoneDatas2.length === 0;
  }
}
