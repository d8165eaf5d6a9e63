/*
 * Lets the player mark many relics and break them down together. fill rebuilds the relic list and
 * the quality filters and empties the selection; toggle and chooseFilter then change the
 * selection, which the renderer shows as a check on each cell. Taps and renderers work by index
 * into the arrays that fill sets, so those arrays and the item counts must change together.
 */
import { db } from '@/config/db';
import { isRelicData, type RelicData } from '@/config/ItemData';
import type { RELIC_TYPE } from '@/config/kinds';
import { showName } from '@/screens/names';
import { mgrRelic } from '@/systems/mgrRelic';
import { qualityOf } from '@/systems/rules/quality';
import { unitsOf } from '@/systems/rules/units';
import { SCROLL_DISTANCE } from '@/toolkit/components/ScrollPane';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomRemainItems } from './CustomRemainItems';

export interface PanelRemainsBreakDownContext {
  /** The kinds of relic that may be broken down. */
  relicTypes: readonly RELIC_TYPE[];
}

/**
 * Takes the first place among the filters and stands for no quality chosen, so showFilter gives it
 * the plain heading.
 */
const NO_FILTER = 0;

/** Breaks down several relics at once, picked by hand or by quality. */
export class PanelRemainsBreakDown extends defineView(
  PopupBase<PanelRemainsBreakDownContext>,
  'ui://remains/PanelRemainsBreakDown',
  () => ({
    CC_listRemains: UiList,
    CC_listQualitys: UiList,
    CC_nodeQualitySelect: UiComponent,
    CC_labelQualitySelect: UiText,
    CC_nodeQualityArrow: UiImage,
    CC_buttonBreakDown: UiButton,
    CC_buttonClose: UiButton,
  }),
) {
  private relics: RelicData[] = [];
  private filters: number[] = [];
  private filter = NO_FILTER;
  /**
   * Holds the relic objects themselves, so a mark belongs to a relic and not to a position in the
   * list.
   */
  private selected = new Set<RelicData>();
  private isFolded = true;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Whoever begins to scroll there means the list above.
    this.buttonBreakDown.tapDistance = SCROLL_DISTANCE;
    this.listRemains.setVirtual();
    this.listRemains.setRenderer(CustomRemainItems, (index, cell) => {
      cell.fillData(this.relics[index], true);
      // Set on each rendering, for checked and unchecked alike, because a virtual list reuses its
      // cells for other relics while scrolling.
      cell.refreshCheck(this.selected.has(this.relics[index]));
    });
    this.listRemains.onClickItem(index => this.toggle(this.relics[index]));
    this.listQualitys.setRenderer(UiButton, (index, entry) =>
      showFilter(entry.child('title', UiText), this.filters[index]),
    );
    this.listQualitys.onClickItem(index => this.chooseFilter(this.filters[index]));
    FguiTools.registerTouchHandler(this.nodeQualitySelect, event => {
      if (!event.bClicked) return;
      this.isFolded = !this.isFolded;
      this.fill();
    });
    this.fill();
  }

  onClickButtonBreakDown(): void {
    if (this.selected.size === 0) {
      mgrTip.showMsgTip('请先选择要分解的遗物');
      return;
    }
    // Spread into an array of its own, which the clearing of the set in fill can't touch.
    mgrRelic.breadDownRelic([...this.selected]);
    this.playTransition('swallow');
    if (mgrRelic.getAllRelics().length === 0) this.close();
    else this.fill();
  }

  onClickButtonClose(): void {
    this.close();
  }

  /** Reads the bag anew, which also clears the selection. */
  private fill(): void {
    const rows = Object.values(db.get_relic_db()).filter(row => this.context.relicTypes.includes(row.type));
    // Lowest quality first, so whatever a filter picks forms one unbroken run at the top of the
    // list.
    this.relics = unitsOf(rows, isRelicData).sort((first, second) => qualityOf(first) - qualityOf(second));
    // The set drops repeated qualities and keeps the order of first appearance: rows of quality 2,
    // 2, 3 and 5 give the filters 0, 2, 3 and 5.
    this.filters = [NO_FILTER, ...new Set(rows.map(row => row.quality))];
    this.selected.clear();

    this.listRemains.numItems = this.relics.length;
    this.listQualitys.numItems = this.filters.length;
    this.listQualitys.visible = !this.isFolded;
    this.setPage('bFolded', this.isFolded);
    this.nodeQualityArrow.rotation = this.isFolded ? 0 : 180;
    showFilter(this.labelQualitySelect, this.filter);
  }

  private toggle(relic: RelicData): void {
    // Set.delete answers true when the relic was marked, so one call both removes the mark and
    // tells whether to add one instead.
    if (!this.selected.delete(relic)) this.selected.add(relic);
    this.listRemains.refreshVirtualList();
  }

  /**
   * Marks everything up to and including the chosen quality: with 3, relics of quality 2 and 3 are
   * marked and those of 4 are not. The selection has to be made after fill, which would wipe it.
   */
  private chooseFilter(quality: number): void {
    this.filter = quality;
    this.isFolded = true;
    this.fill();
    this.selected = new Set(this.relics.filter(relic => qualityOf(relic) <= quality));
    // fill handed the list its items while the selection was still empty, so the cells are drawn
    // again to show the checks.
    this.listRemains.refreshVirtualList();
  }
}

function showFilter(label: UiText, quality: number): void {
  // A quality without a row is treated like no filter.
  const row = quality === NO_FILTER ? undefined : db.get_from_equipment_quality_db(quality);
  label.color = '#FFFFFF';
  // Written in both cases because the same label shows different filters in turn; a stroke left
  // from the last one would stay.
  label.stroke = row ? 2 : 0;
  showName(label, row ? `${row.name}及以下` : '品质', row);
}
