import type { ActorResNode } from '@/battle/actor/ActorResNode';
import { ACTOR_CATEGORY, Const } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import { PickUp } from './PickUp';

const LYING_SECONDS = 1;

/** One of the first three rune stones, whose item id is its id. From the ground it flies to the mark bar. */
export class RuneItem extends PickUp {
  bGot = false;

  override loadBaseData(): void {
    this.category = ACTOR_CATEGORY.NONE;
    this.actorResData = prefabResData('rune', 'game/RuneItem');
  }

  boom(onDone: () => void): void {
    this.leapTo(this.findDropPos(0)).delay(LYING_SECONDS).call(onDone).start();
  }

  /** Hands the stone over to the screen, which flies its own picture of it. */
  doGet(onDone: () => void, runeIdx: number): void {
    const { controller } = this;
    this.showPart('eff', false);
    this.setScale(0, 0);
    this.opacityScale = 0;
    const onUnlocked = () => {
      this.bGot = true;
      onDone();
      this.destory();
    };
    controller.panel.flyRuneUnlockByIdx(onUnlocked, runeIdx, controller.toScreen(this.position));
  }

  override tryUpdateZIndex(): void {
    this.zIndex = Const.MAX_ZINDEX;
  }

  protected override bindContent(node: ActorResNode): void {
    node.registerInstallEndCallback(() => {
      this.showPart('eff', true);
      this.showIcon(this.id);
    });
  }
}
