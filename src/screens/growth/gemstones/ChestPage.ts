import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { CTools } from '@/foundation/CTools';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { watchAd } from '@/screens/watchAd';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { chestChances } from './chestChances';
import type { PanelGemstone } from './PanelGemstone';

/** The item that counts the day's remaining openings by ad. */
const AD_OPENINGS = '1007';

/** The toad's page: the chest, its level, and the four ways to open it. */
export class ChestPage {
  /** From the first frame of an opening until its stones have been shown. */
  bInOpenBox = false;

  constructor(private readonly view: PanelGemstone) {}

  build(): void {
    const { view } = this;
    Timer.callLoop(1, () => this.refreshFreeCooldown(), view.node);
    view.labelOpenBoxCount1.text = `${mgrGemstone.baseConfig.boxOneCost}`;
    view.labelOpenBoxCount10.text = `${mgrGemstone.baseConfig.boxTenCost}`;
    MsgHandler.registerListeners(view, {
      [MESSAGE.MSG_GOT_ITEM_PANEL_CLOSE]: () => this.returnToIdle(),
      [MESSAGE.MSG_DAY_TURNED]: () => this.fill(),
    });
    loadEffect('2d/animNode/prefab/orvik_ui_baoxiang_loop', view.loaderBoxEffIdle);
    loadEffect('2d/animNode/prefab/orvik_ui_baoxiang_open', view.loaderBoxEffOpen);
    this.returnToIdle();
  }

  fill(): void {
    const { view } = this;
    const qualities = [...chestChances(mgrGemstone.getBoxLevel(), 'betterDropId').keys()];
    view.labelGoldNum.text = `${mgrItems.getItemAmount(ITEM_ID.COIN)}`;
    view.labelRestBoxAdCount.text = `${mgrItems.getItemAmount(AD_OPENINGS)}`;
    view.loaderQuality.url = db.get_from_equipment_quality_db(Math.min(...qualities), true)?.nameIcon;
    this.refreshLevel();
    this.refreshFreeCooldown();
  }

  openFree(): void {
    if (mgrGemstone.canOpenBoxFree()) this.playOpening(() => mgrGemstone.openBoxFree());
  }

  buy(price: number, open: () => void): void {
    if (mgrItems.getItemAmount(ITEM_ID.COIN) < price) mgrTip.showMsgTip('货币不足！');
    else this.playOpening(open);
  }

  openByAd(): void {
    if (mgrItems.getItemAmount(AD_OPENINGS) <= 0) {
      mgrTip.showMsgTip('今日次数已用完！');
      return;
    }
    if (!this.bInOpenBox) watchAd(AD_EVENT_DB_ID.reward_open_gemstone_box, () => this.onAdWatched());
  }

  private onAdWatched(): void {
    mgrGemstone.oweBox();
    // Once the screen is gone, the stone comes without the show.
    if (this.view.isDisposed) mgrGemstone.openOwedBox();
    else this.playOwedOpening();
  }

  private playOwedOpening(): void {
    if (!mgrGemstone.hasOwedBox() || this.bInOpenBox) return;
    this.view.selectPage('BOX');
    this.playOpening(() => mgrGemstone.openOwedBox());
  }

  /** The chest opens at the end of its animation, and stays open until the dialog with its stones closes. */
  private playOpening(open: () => void): void {
    if (this.bInOpenBox) return;
    this.bInOpenBox = true;
    this.view.effBoxIdle.stop();
    mgrSound.playSound('openBox');
    this.view.effBoxOpen.play(() => {
      const stonesBefore = mgrGemstone.getGemstones().length;
      open();
      this.fill();
      // Without a stone no dialog comes.
      if (mgrGemstone.getGemstones().length === stonesBefore) this.returnToIdle();
    });
  }

  /** Some other dialog that closes during the animation must not cut the opening short. */
  private returnToIdle(): void {
    const { view } = this;
    if (view.effBoxOpen.playing) return;
    this.bInOpenBox = false;
    // The opening's first frame is the toad at rest, with the idle effect on and the other off.
    view.effBoxOpen.show(0);
    view.effBoxIdle.play();
    this.playOwedOpening();
  }

  private refreshLevel(): void {
    const { view } = this;
    const level = mgrGemstone.getBoxLevel();
    const exp = mgrGemstone.getBoxExp();
    const needed = mgrGemstone.isBoxMaxLevel() ? undefined : db.get_from_gemstone_box_level_db(level)?.upgradeExp;
    view.labelBoxLevel.text = `${level}`;
    view.labelBoxExp.visible = needed !== undefined;
    view.progressBarBoxExp.value = needed ? (exp / needed) * 100 : 100;
    if (needed) view.labelBoxExp.text = `${exp}/${needed}`;
  }

  private refreshFreeCooldown(): void {
    const { view } = this;
    const seconds = mgrGemstone.getRestFreeBoxCd();
    const isFree = seconds <= 0;
    view.labelRestFreeBoxTime.text = isFree ? '免费打开' : Tools.formatTime(seconds, '%M:%S');
    mgrTip.addRedPoint(view.buttonOpenBoxFree, Number(isFree), -20, 10);
    if (isFree) view.onAdUiShow(AD_EVENT_DB_ID.reward_open_gemstone_box);
  }
}

/** The effect plays from its start each time that the chest's animation shows its holder. */
function loadEffect(path: string, holder: UiLoader): void {
  CTools.loadPrefab(path, effect => {
    if (holder.isDisposed) effect?.destroy();
    else if (effect) holder.node.addChild(effect);
  });
}
