import type { Actor } from '@/battle/actor/Actor';
import { ACTOR_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import type { StageRow } from '@/config/tables/stages';
import { Tools } from '@/foundation/Tools';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { FIRST_GET_ALL_RUNE_IDS } from '../constants';
import type { GameController } from '../GameController';
import { RuneItem } from './RuneItem';

/** The kills that may give a rune stone, and which one. */
const killMonsterCount2RuneIdx: Partial<Record<number, number>> = { 2: 0, 6: 1, 9: 2 };

/** The seconds between two pieces that leave a monster. */
export const DROP_GAP = 0.3;

/** What the monsters of a main stage leave behind. */
export class StageDrops {
  /** A rune stone is on its way to the mark bar. The hero waits for it. */
  bGettingRune = false;
  /** The rolls so far on a map whose chances are still raised. */
  private monsterDropCount = 0;
  /** The rolls that failed since the last drop. */
  private noDropNum = 0;
  /** The first two drops of the first stage. */
  private readonly guideDropIds = ['equipmentDrop_998', 'equipmentDrop_999'];

  constructor(private readonly battle: GameController) {}

  dropFor(monster: Actor, category: ACTOR_CATEGORY): void {
    const stage = this.battle.mainStageConfig;
    if (!stage || this.tryDropRune(monster) || this.tryDropGuideEquipment(monster)) return;

    const chance = this.takeChance(stage, category);
    const bOverdue = this.noDropNum >= (db.get_from_stage_db(stage.mapId)?.mustDropCount ?? Infinity);
    if (Tools.random() < chance || bOverdue) this.drop(monster, stage);
    else this.noDropNum += 1;
  }

  private tryDropRune(monster: Actor): boolean {
    const { battle } = this;
    const worn = Object.values(mgrTreasure.wearedTreasures).filter(Boolean).length;
    const bComplete = worn + Number(this.bGettingRune) >= FIRST_GET_ALL_RUNE_IDS.length;
    if (bComplete || !mgrEquipment.wearedEquipments.WEAPON) return false;
    if (killMonsterCount2RuneIdx[battle.killMonsterCount] !== worn) return false;

    const runeId = FIRST_GET_ALL_RUNE_IDS[worn];
    const rune = new RuneItem(runeId, ACTOR_CATEGORY.RUNE, runeId, battle.root);
    const onUnlocked = () => {
      this.bGettingRune = false;
    };
    this.bGettingRune = true;
    rune.position = monster.position;
    battle.show(battle.adopt(rune)).boom(() => rune.doGet(onUnlocked, worn));
    return true;
  }

  private tryDropGuideEquipment(monster: Actor): boolean {
    const next = mgrGameStage.getNextDropEquipment();
    if (!next) return false;

    const [itemId, level] = next;
    const param = mgrEquipment.addEquipment(itemId, false);
    if (param && level) param.level = level;
    this.battle.loot.addDropItem(monster, { itemId, amount: 1 });
    this.battle.accumulateDropItems.push({ itemId, amount: 1, param });
    return true;
  }

  private takeChance(stage: StageRow, category: ACTOR_CATEGORY): number {
    if (category === ACTOR_CATEGORY.BOSS) return stage.bossDropRatio;
    if (category !== ACTOR_CATEGORY.MONSTER) return 0;
    if (mgrGameStage.isStageRecordFirstDrop(stage.mapId)) return stage.monsterDropRatio;
    return stage.monsterFirstDropRatios[this.monsterDropCount++] || stage.monsterDropRatio;
  }

  private drop(monster: Actor, stage: StageRow): void {
    const { loot, stageId } = this.battle;
    this.noDropNum = 0;
    const guideDropId = stageId === 1 ? this.guideDropIds.shift() : undefined;
    const dropId = guideDropId ?? db.get_from_map_drop_db(stage.dropLvl)?.dropId;
    if (!dropId) return;

    const { items } = mgrDrop.drop(dropId, false);
    for (const [index, item] of items.entries()) loot.addDropItem(monster, item, undefined, DROP_GAP * index);
    loot.addAccumulateDropItems(items);
  }
}
