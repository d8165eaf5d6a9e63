/*
 * Runs the camp page, whose four buttons lead to places that may still be locked. A click goes
 * through visit, which enters the place or tells how to unlock it; the arena also passes a
 * BoardEntrance before its panel opens. Locks and titles are refreshed when the page gets the
 * focus, badges by a loop of one second. Closed rankings take precedence over the arena's lock
 * state in both.
 */
import { ITEM_ID } from '@/config/Const';
import { PLAY_METHOD } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { PVP_RANK_ID } from '@/contract/rankings';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { MainPageBase } from '@/screens/growth/main/MainPageBase';
import { fillWithGuards } from '@/screens/modes/arena/entries';
import { BoardEntrance } from '@/screens/modes/ranking/BoardEntrance';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrWing } from '@/systems/mgrWing';
import { isRankClosed } from '@/systems/rules/switches';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiImage } from '@/toolkit/objects/UiImage';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';

/** A building of the camp. Below it stands its lock or its title. */
interface Place {
  method: PLAY_METHOD;
  button: UiButton;
  lock: UiImage;
  title: UiComponent;
}

/** The page with the arena, the shop, the wardrobe and the wings round a fire. */
export class CustomMainCampPage extends defineView(MainPageBase, 'ui://mainCamp/CustomMainCampPage', () => ({
  CC_buttonRank: UiButton,
  CC_buttonShop: UiButton,
  CC_buttonWardrobe: UiButton,
  CC_buttonWing: UiButton,
  CC_lockPvp: UiImage,
  CC_lockShop: UiImage,
  CC_lockCloset: UiImage,
  CC_lockWing: UiImage,
  CC_titlePvp: UiComponent,
  CC_titleShop: UiComponent,
  CC_titleCloset: UiComponent,
  CC_titleWing: UiComponent,
})) {
  /**
   * Bound to the page being in sight, where the entrance in PanelPvp asks whether its panel is
   * disposed.
   */
  private readonly arena = new BoardEntrance(() => this.isInSight, PVP_RANK_ID);

  /**
   * A getter, so that the parts are looked up at the time of use and not while the page is being
   * constructed. A new building needs an entry here to get its lock and title refreshed.
   */
  private get places(): Place[] {
    return [
      { method: PLAY_METHOD.PVP, button: this.buttonRank, lock: this.lockPvp, title: this.titlePvp },
      { method: PLAY_METHOD.SHOP, button: this.buttonShop, lock: this.lockShop, title: this.titleShop },
      { method: PLAY_METHOD.CLOSET, button: this.buttonWardrobe, lock: this.lockCloset, title: this.titleCloset },
      { method: PLAY_METHOD.WING, button: this.buttonWing, lock: this.lockWing, title: this.titleWing },
    ];
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.refreshRedPoint();
    Timer.callLoop(1, () => this.refreshRedPoint(), this.node);
  }

  override onFocus(): void {
    this.refreshLockState();
    // Finds nothing if the method that is being unlocked has no building on this page; then only
    // the locks are refreshed.
    const opening = this.places.find(({ method }) => method === mgrPlayMethod.curUnlockPlayMethod());
    // Whoever supplied the callback gets the button's position in the world and decides when to
    // call the function that refreshes the locks again.
    if (opening) this.context.callback?.(opening.button.node.worldPosition, () => this.refreshLockState());
  }

  onClickButtonRank(): void {
    log.log('CustomMainCampPage.onClickButtonRank');
    // The panel opens from the entrance's callback and not directly on the click. fillWithGuards
    // goes along here just as it does when PanelPvp looks for a new period.
    visit(PLAY_METHOD.PVP, () => this.arena.enter(fillWithGuards, () => ViewManager.openPanel(Panels.PanelPvp)));
  }

  onClickButtonShop(): void {
    log.log('CustomMainCampPage.onClickButtonShop');
    visit(PLAY_METHOD.SHOP, () => ViewManager.openPanel(Panels.PanelShop));
  }

  onClickButtonWardrobe(): void {
    log.log('CustomMainCampPage.onClickButtonWardrobe');
    visit(PLAY_METHOD.CLOSET, () => ViewManager.openPanel(Panels.PanelWardrobe));
  }

  onClickButtonWing(): void {
    log.log('CustomMainCampPage.onClickButtonWing');
    visit(PLAY_METHOD.WING, () => ViewManager.openPanel(Panels.PanelWing));
  }

  private refreshLockState(): void {
    for (const { method, lock, title } of this.places) {
      // While rankings are closed the arena shows neither lock nor title. In all other cases
      // exactly one of the two is visible.
      const isClosed = method === PLAY_METHOD.PVP && isRankClosed();
      lock.visible = !isClosed && !isUnlocked(method);
      title.visible = !isClosed && isUnlocked(method);
    }
  }

  private refreshRedPoint(): void {
    showBadge(this.titleCloset, isUnlocked(PLAY_METHOD.CLOSET) && mgrClothing.isHaveFashionUnlock());
    showBadge(this.titleWing, mgrWing.isHaveNewWing());
    // Asked every second, so rankings that close while the page is open disable the button as
    // well. The return skips the arena's badge, which is why the badges of the other places have
    // to come before it.
    if (isRankClosed()) {
      this.buttonRank.grayed = true;
      this.buttonRank.touchable = false;
      return;
    }
    // Tickets alone don't suffice: a player may hold some while the arena is still locked.
    showBadge(this.titlePvp, isUnlocked(PLAY_METHOD.PVP) && mgrItems.getItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM) > 0);
  }
}

function isUnlocked(method: PLAY_METHOD): boolean {
  return mgrPlayMethod.isPlayMethodUnlocked(method);
}

/** Enters a place, or tells what it takes to unlock it. */
function visit(method: PLAY_METHOD, enter: () => void): void {
  // Asked at the moment of the click, so a fresh unlock counts even if the lock on the page hasn't
  // been refreshed yet.
  if (isUnlocked(method)) enter();
  else mgrTip.showMsgTip(mgrPlayMethod.getPlayMethodDesc(method));
}

/**
 * Passes on both outcomes, as a count of 1 or 0, because the loop also calls it for places that
 * have nothing new any more.
 */
function showBadge(title: UiComponent, isShown: boolean): void {
  mgrTip.addRedPoint(title, isShown ? 1 : 0, -20, 10);
}
