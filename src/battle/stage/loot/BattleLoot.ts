import type { Actor } from '@/battle/actor/Actor';
import type { Point } from '@/battle/actor/Point';
import { ACTOR_CATEGORY, GAME_MODE } from '@/config/Const';
import type { ItemAmount } from '@/config/ItemData';
import { log } from '@/foundation/log';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { BOX } from '../fixtures/BOX';
import type { GameController } from '../GameController';
import { DropItem } from './DropItem';
import { addDropEntries, type DropItemEntry } from './dropEntries';
import { RealmDrops } from './RealmDrops';
import { StageDrops } from './StageDrops';

/** The seconds between two pieces that leave a chest. */
const CHEST_GAP = 0.15;

/** What a battle has won so far. Nothing of it reaches the bag before the battle's end. */
export class BattleLoot {
  accumulateExp = 0;
  readonly accumulateDropItems: DropItemEntry[] = [];
  readonly openedBoxIds: string[] = [];

  private readonly stageDrops: StageDrops;
  private readonly realmDrops: RealmDrops;

  constructor(private readonly battle: GameController) {
    this.stageDrops = new StageDrops(battle);
    this.realmDrops = new RealmDrops(battle);
  }

  get bGettingRune(): boolean {
    return this.stageDrops.bGettingRune;
  }

  dropFor(monster: Actor, category: ACTOR_CATEGORY): void {
    if (this.battle.MODE === GAME_MODE.MAIN) this.stageDrops.dropFor(monster, category);
    if (this.battle.MODE === GAME_MODE.SECRET_REALM) this.realmDrops.dropFor(monster, category === ACTOR_CATEGORY.BOSS);
  }

  /** Each stage that the player has passed since halves what this one teaches him. */
  addAccumulateExp(exp: number): void {
    const { MODE, stageId, role, panel } = this.battle;
    if (MODE !== GAME_MODE.MAIN || !role) return;

    const gained = Math.ceil(exp * 0.5 ** (mgrGameStage.curStage - stageId));
    this.accumulateExp += gained;
    panel.addExp(role, gained);
  }

  /** Spills a chest's loot onto its drop points, and answers the seconds until the hero may walk on. */
  openBox(box: BOX): number {
    if (!this.openedBoxIds.includes(box.id)) this.openedBoxIds.push(box.id);
    const { dropIds = [], dropPosName = box.id } = box.boxConfig ?? {};
    const spots = Object.values(this.battle.stageMapJson.pathPoints).filter(({ name }) => name.startsWith(dropPosName));
    const items = dropIds.filter(Boolean).flatMap(dropId => mgrDrop.drop(dropId, false).items);
    const wait = CHEST_GAP * items.length + 0.5;
    for (const [index, item] of items.entries()) {
      this.addDropItem(box, item, spots.at(index % spots.length), CHEST_GAP * index, wait);
    }
    this.addAccumulateDropItems(items);
    return 2 * wait + 1;
  }

  /** Only the show. */
  addDropItem(source: Actor, item: ItemAmount, spot?: Point, delay?: number, wait?: number): void {
    const { battle } = this;
    log.log('掉落！');
    battle.show(battle.adopt(new DropItem(source, battle.root, item)), false).boom(spot, delay, wait);
  }

  addAccumulateDropItems(items: readonly ItemAmount[]): void {
    addDropEntries(this.accumulateDropItems, items);
  }
}
