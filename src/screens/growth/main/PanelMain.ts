/*
 * Runs the main screen: tabs, pages, badges and the flight of a newly unlocked entry's icon. All
 * page changes meet in switchPage(), whether they come from a tab, a message or an unlock; it
 * creates pages when first needed and keeps them in a map. Since pages load in their own time, the
 * previous one stays visible until the new one is ready. An unlock switches the page by force,
 * flies the icon to its place, and only on landing ends the announcement and starts the lesson.
 */
import { SOUND_ID } from '@/config/Const';
import { db } from '@/config/db';
import { MAIN_PAGE, PLAY_METHOD } from '@/config/kinds';
import type { Point } from '@/engine/math/Vec2';
import { tween } from '@/engine/tween/Tween';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { FightPowerWatch } from '@/screens/FightPowerWatch';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { isMaterialMode } from '@/systems/rules/switches';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { PanelStype } from '@/ui/view/PanelBase';
import { hasCampBadge, hasRelicBadge, hasRoleBadge, hasRuneBadge } from './badges';
import { IdleFinger } from './IdleFinger';
import { startDueLesson } from './lessons';
import { MainPageBase, type UnlockFlightCallback } from './MainPageBase';
import { UNLOCKS } from './unlocks';

export interface PanelMainContext {
  mianPage?: MAIN_PAGE;
}

const MATERIAL_MODE_STAGE = 508;
const FLIGHT_SECONDS = 0.3;
/** The flying icon shrinks to about the size of the sign that it lands on. */
const LANDED_SCALE = 0.4;
/** For the band of fight power, above the ring of relics. */
const RELIC_SKY = 8;

/**
 * createCustom() finds the class by these strings, so the compiler won't notice a renamed page
 * class.
 */
const pageClss: Record<MAIN_PAGE, string> = {
  ROLE: 'CustomMainPlayerPage',
  RUNE_STONE: 'CustomMainRuneStonePage',
  CAMP: 'CustomMainCampPage',
  RELIC: 'CustomMainRemainsPage',
  STAGE: 'CustomMainStagePage',
};

/** Any one of these opens the page. The other pages are always open. */
const OPENED_BY: Partial<Record<MAIN_PAGE, PLAY_METHOD[]>> = {
  RUNE_STONE: [PLAY_METHOD.RUNE],
  CAMP: [PLAY_METHOD.CLOSET, PLAY_METHOD.PVP, PLAY_METHOD.SHOP],
  RELIC: [PLAY_METHOD.RELIC],
};

/** The hub between battles: five pages behind a bar of tabs. */
export class PanelMain extends defineView(CustomPanelBase<PanelMainContext>, 'ui://main/PanelMain', () => ({
  CC_nodeRoot: UiComponent,
  CC_nodeMenu: UiComponent,
  CC_imageRole: UiComponent,
  CC_imageRune: UiComponent,
  CC_imageCamp: UiComponent,
  CC_imageRelic: UiComponent,
  CC_imageFight: UiComponent,
  CC_runeLock: Controller,
  CC_campLock: Controller,
  CC_relicLock: Controller,
  CC_labelUnlock1: UiText,
  CC_labelUnlock2: UiText,
  CC_labelUnlock3: UiText,
  CC_loaderNewIcon: UiLoader,
  CC_nodeGemstoneFlyPos: UiComponent,
  CC_nodePetFlyPos: UiComponent,
  CC_nodeGuideFinger: UiComponent,
})) {
  override readonly PANEL_NAME = '主界面';
  /**
   * Filled as pages are first visited. A page that failed to load disposes of itself but stays
   * here until the next switchPage() removes it.
   */
  readonly pages = new Map<MAIN_PAGE, MainPageBase>();
  curPage: MAIN_PAGE | undefined;
  private idleFinger: IdleFinger | undefined;
  readonly powerWatch = new FightPowerWatch();

  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override isShadowEnabled(): boolean {
    return false;
  }

  override isTimeStop(): boolean {
    return false;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Comes first, because the locks and the unlock check below read the progress that it writes.
    if (isMaterialMode()) openEverything();
    mgrSound.playMusic(SOUND_ID.bgm_1);

    this.idleFinger = new IdleFinger(this.nodeGuideFinger);
    this.bindTab(this.imageRole, MAIN_PAGE.ROLE);
    this.bindTab(this.imageRune, MAIN_PAGE.RUNE_STONE, 'doClickRune');
    this.bindTab(this.imageCamp, MAIN_PAGE.CAMP);
    this.bindTab(this.imageRelic, MAIN_PAGE.RELIC, 'doClickRelic');
    this.bindTab(this.imageFight, MAIN_PAGE.STAGE, 'doClickFight');
    this.refreshLockState();
    mgrPlayMethod.tryPlayUnlockPlayMethod();

    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_UNLOCK_NEW_PALY_METHOD]: ({ playMethodId }) => this.onMsgUnlockNewPlayMethod(playMethodId),
      [MESSAGE.MSG_CHANGE_MAIN_PAGE]: page => {
        this.idleFinger?.resetAutoGuideCd();
        this.switchPage(page);
      },
      DO_TOUCH_BEGIN: () => this.idleFinger?.resetAutoGuideCd(),
    });
    // Comes after the tabs and listeners are set up, so a message sent while the first page opens
    // is already heard.
    this.switchPage(this.context.mianPage ?? MAIN_PAGE.ROLE);
    this.refreshRedPoint();
    Timer.callLoop(1, () => this.refreshRedPoint(), this.node);
  }

  override adapterResolution(): void {
    super.adapterResolution();
    for (const page of this.pages.values()) {
      // A page still loading is left out; it fills its parent by itself once it has loaded.
      if (page.isResourceLoaded()) page.fillParent();
    }
  }

  override update(dt: number): void {
    super.update(dt);
    this.powerWatch.update(this.curPage === MAIN_PAGE.RELIC ? RELIC_SKY : undefined);
    // Under another panel the wait is reset every frame, so it starts from 0 when that closes. On
    // the stage page or during a guide it merely pauses.
    if (ViewManager.getTopPanel() !== this) this.idleFinger?.resetAutoGuideCd();
    else if (this.curPage !== MAIN_PAGE.STAGE && !GuideManager.hasGuideRunning()) this.idleFinger?.tryAutoGuide(dt);
  }

  /** `callback` goes to the page's context, and is gone from there once the page has called it. */
  switchPage(pageName: MAIN_PAGE, bForce = false, callback?: UnlockFlightCallback): void {
    for (const [name, page] of this.pages) {
      if (page.isDisposed) this.pages.delete(name);
    }
    // Having the name in curPage isn't enough: if that page failed and was removed above, a tap on
    // the same tab goes on and creates it anew.
    if (!bForce && pageName === this.curPage && this.pages.has(pageName)) return;
    // `bForce` passes over the lock as well as the check for the same page, for an unlock whose
    // entry must be shown in any case.
    if (!bForce && !this.isMainPageUnlock(pageName)) {
      mgrTip.showMsgTip('暂未解锁，请先通关主线关卡');
      return;
    }

    this.curPage = pageName;
    const page = this.pages.get(pageName) ?? this.createPage(pageName);
    if (page && callback) {
      page.context.callback = (...landing) => {
        // Cleared before the call, so the callback runs once even if the page gains focus again
        // while it is running.
        page.context.callback = undefined;
        callback(...landing);
      };
    }
    // By now the page may have turned to another one, for the lesson that it starts.
    const current = this.pages.get(this.curPage);
    // The first call marks the old pages as left and hides what can go at once; the second, after
    // loading, hides the page that filled the gap.
    this.leaveOtherPages();
    current?.waitResourceLoaded(() => this.leaveOtherPages());
    if (current) current.bFocus = true;
    // Uses curPage, not `pageName`, so the bar matches the page that is really shown if a nested
    // call has changed it.
    this.nodeMenu.setPage('page', this.curPage);
    this.idleFinger?.resetAutoGuideCd();
  }

  isMainPageUnlock(pageName: MAIN_PAGE): boolean {
    // One unlocked method is enough: the camp opens with the closet, PVP or the shop. A page
    // without an entry in OPENED_BY gives undefined and counts as open.
    return OPENED_BY[pageName]?.some(method => mgrPlayMethod.isPlayMethodUnlocked(method)) ?? true;
  }

  refreshLockState(): void {
    const stateOf = (pageName: MAIN_PAGE) => (this.isMainPageUnlock(pageName) ? 'unlock' : 'lock');
    this.runeLock.selectedPage = stateOf(MAIN_PAGE.RUNE_STONE);
    this.campLock.selectedPage = stateOf(MAIN_PAGE.CAMP);
    this.relicLock.selectedPage = stateOf(MAIN_PAGE.RELIC);
  }

  /** While a page loads, the one before stays visible, also when that fails. */
  private leaveOtherPages(): void {
    const current = this.curPage && this.pages.get(this.curPage);
    for (const page of this.pages.values()) {
      page.isLeft = page !== current;
      // Going from loaded A to unloaded B, A stays. If the player moves on to C before B has
      // loaded, B is hidden at once, while A still stays until C is ready.
      if (page !== current && (current?.isResourceLoaded() || !page.isResourceLoaded())) page.bFocus = false;
    }
  }

  private createPage(pageName: MAIN_PAGE): MainPageBase | undefined {
    const page = ViewManager.createCustom(pageClss[pageName]);
    // Without a usable page nothing enters the map, and switchPage() then has no current page to
    // show.
    if (!(page instanceof MainPageBase)) return undefined;
    this.pages.set(pageName, page);
    this.nodeRoot.addChild(page);
    return page;
  }

  /** Guides wait for `viewEvent`, so it fires whether or not the page has changed. */
  private bindTab(tab: UiComponent, pageName: MAIN_PAGE, viewEvent?: string): void {
    FguiTools.registerTouchHandler(tab, event => {
      if (!event.bClicked) return;
      mgrSound.playSound('click');
      this.switchPage(pageName);
      // Sent after the switch, so a guide that goes on from here finds the new page already
      // chosen.
      if (viewEvent) ViewManager.triggerViewEvent(this, null, viewEvent);
    });
  }

  private refreshRedPoint(): void {
    mgrTip.addRedPoint(this.imageRole, Number(hasRoleBadge()), -20, 10);
    mgrTip.addRedPoint(this.imageRune, Number(hasRuneBadge()), -20, 10);
    mgrTip.addRedPoint(this.imageCamp, Number(hasCampBadge()), -20, 10);
    mgrTip.addRedPoint(this.imageRelic, Number(hasRelicBadge()), -15, -10);
  }

  /** Takes the icon over from the dialog that announced the play method, and flies it to its place. */
  private onMsgUnlockNewPlayMethod(method: PLAY_METHOD): void {
    const row = db.get_from_play_method_db(method);
    if (!row) return;
    this.loaderNewIcon.url = row.icon;
    this.loaderNewIcon.visible = true;
    this.loaderNewIcon.setScale(1, 1);
    // The flight starts at the centre of the screen, at full size; both are set anew because the
    // last flight left the icon small and elsewhere.
    this.loaderNewIcon.setPosition(this.width / 2, this.height / 2);

    const { page } = UNLOCKS[method];
    if (page === MAIN_PAGE.CAMP) {
      // The camp's entries lie inside its page, so only the page can tell where to land, and the
      // flight waits for its callback. Forcing the switch delivers the callback even if the camp
      // is already in view.
      this.switchPage(page, true, (worldPosition, onLanded) => {
        this.refreshLockState();
        this.flyNewIcon(method, worldPosition, onLanded);
      });
      return;
    }
    this.switchPage(page, true);
    // Compared with null, so that a guide with the id 0 would be cancelled too.
    const runningGuide = GuideManager.getRunnungGuideId();
    if (runningGuide !== null) GuideManager.cancelGuide(runningGuide);
    // For the other pages the target is a component of this panel, named by the row in UNLOCKS, so
    // the flight can start without waiting for the page.
    this.flyNewIcon(method, this[row.target].node.worldPosition);
  }

  private flyNewIcon(method: PLAY_METHOD, worldPosition: Point, onLanded?: () => void): void {
    // The node's y axis runs opposite to that of the UI objects, hence the -y in the tween below.
    const { x, y } = this.container.convertToNodeSpace(worldPosition);
    tween(this.loaderNewIcon)
      .to(FLIGHT_SECONDS, { x, y: -y, scaleX: LANDED_SCALE, scaleY: LANDED_SCALE }, { easing: 'quadIn' })
      .set({ visible: false })
      .call(() => {
        // The lesson comes last: by then the announcement has ended, the locks are redrawn, and
        // the page and any listener have heard of the landing.
        mgrPlayMethod.endUnlockPlayMethod();
        this.refreshLockState();
        onLanded?.();
        const { message } = UNLOCKS[method];
        if (message) MsgHandler.sendMsg(message);
        startDueLesson(method);
      })
      .start();
  }
}

/** For recording promotional videos. It writes into the real record. */
function openEverything(): void {
  mgrGameStage._debugSetCurStage(MATERIAL_MODE_STAGE);
  // Object.keys() yields strings, while the guide manager takes numeric ids.
  for (const guideId of Object.keys(db.get_guide_db())) GuideManager.manualMarkComplete(Number(guideId));
}
