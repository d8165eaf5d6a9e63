/*
 * Turns a kill in a secret realm into loot, with the realm's template choosing the kind and the
 * stage row giving chances and drop level. Most paths end in scatter, which shows the pieces
 * around the monster and enters the same items in the battle's winnings; an ordinary monster's
 * relic does both steps by itself. The hero's luck must be applied once per amount: dropOnGrid
 * does it for its items, while rune material is raised as a total before it is split.
 */
import type { Actor } from '@/battle/actor/Actor';
import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';
import { RELIC_TYPE, SECRET_REALM_TYPE } from '@/config/kinds';
import type { SecretRealmDropRow, StageRow } from '@/config/tables/stages';
import { Tools } from '@/foundation/Tools';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { pickWeighted, snapToWhole } from '@/systems/rules/numbers';
import type { GameController } from '../GameController';
import { DROP_GAP } from './StageDrops';

/** What rune stones are raised with. */
const RUNE_MATERIAL = '21';
const RELIC_CHANCE = 0.25;
const BOSS_RELICS = [true, false, false, false];
/** Where pieces land around a monster, in reading order. */
const GRID = [80, 0, -80].flatMap(y => [-80, 0, 80].map(x => ({ x, y }))).filter(({ x, y }) => x !== 0 || y !== 0);

/** What the monsters of a secret realm leave behind, which depends on the realm's kind. */
export class RealmDrops {
  constructor(private readonly battle: GameController) {}

  /**
   * Nothing drops unless the stage, the realm and its template are all found.
   */
  dropFor(monster: Actor, bBoss: boolean): void {
    const stage = this.battle.mainStageConfig;
    const realm = mgrSecretRealm.getSecretRealm(false);
    const template = realm && db.get_from_instance_template_db(realm.templateId);
    if (!stage || !template) return;

    const level = stage.secretRealmDropLvl;
    switch (template.type) {
      case SECRET_REALM_TYPE.TREASURE:
        if (bBoss) this.dropRuneMaterial(monster);
        break;
      case SECRET_REALM_TYPE.TRIAL_TOWER:
        this.dropRelics(monster, level, bBoss);
        break;
      case SECRET_REALM_TYPE.MATERIAL: {
        const row = db.get_from_secret_realm_material_drop_db(level);
        // Each draw rolls its own chance, so a magnification of 3 can yield anything from no
        // successful draw to three.
        const draws = Array.from({ length: template.materialMagnification }, () => roll(row, stage, bBoss));
        this.dropOnGrid(monster, draws.flat());
        break;
      }
      case SECRET_REALM_TYPE.PET:
        this.dropOnGrid(monster, roll(db.get_from_secret_realm_pet_drop_db(level), stage, bBoss));
    }
  }

  private dropRuneMaterial(monster: Actor): void {
    const total = this.raised(Tools.random(30, 40) + this.battle.stageId - 1);
    // Splits the total into at most eight piles that differ by one at most and still add up to it.
    // For 39, the first seven piles get 5 and the last gets 4; a total of 5 makes five piles of 1.
    const piles = Array.from({ length: Math.min(total, GRID.length) }, (_, index) => ({
      itemId: RUNE_MATERIAL,
      amount: Math.ceil((total - index) / GRID.length),
    }));
    this.scatter(monster, piles);
  }

  private dropRelics(monster: Actor, level: number, bBoss: boolean): void {
    if (bBoss) {
      const relics = BOSS_RELICS.flatMap(bCore => drawRelic(level, bCore));
      this.dropOnGrid(monster, relics);
    } else if (Tools.random() < RELIC_CHANCE) {
      const relics = drawRelic(level, false);
      // Without a spot the piece looks for free ground by itself. Luck doesn't raise this amount.
      for (const relic of relics) this.battle.loot.addDropItem(monster, relic);
      this.battle.loot.addAccumulateDropItems(relics);
    }
  }

  private dropOnGrid(monster: Actor, items: readonly ItemAmount[]): void {
    const raised = items.map(({ itemId, amount }) => ({ itemId, amount: this.raised(amount) }));
    this.scatter(monster, raised);
  }

  private scatter(monster: Actor, items: readonly ItemAmount[]): void {
    const { loot } = this.battle;
    for (const [index, item] of items.entries()) {
      // The ninth piece shares the first spot again, up and to the left of the monster, but sets
      // out 2.4 seconds after the first.
      const { x, y } = GRID[index % GRID.length];
      loot.addDropItem(monster, item, { x: monster.x + x, y: monster.y + y }, DROP_GAP * index);
    }
    loot.addAccumulateDropItems(items);
  }

  /** By the hero's luck. */
  private raised(amount: number): number {
    // Snapping comes before the floor because 100 * 1.15 yields 114.99999999999999 in floating
    // point, which the floor alone would cut to 114. Fractions are lost: a single piece at a ratio
    // of 0.5 stays 1. Without a hero the amount is unchanged.
    return Math.floor(snapToWhole(amount * (1 + (this.battle.role?.DROP_RATIO ?? 0))));
  }
}

function roll(row: SecretRealmDropRow | undefined, stage: StageRow, bBoss: boolean): ItemAmount[] {
  if (!row || Tools.random() >= (bBoss ? stage.bossDropRatio : stage.monsterDropRatio)) return [];
  return mgrDrop.drop(bBoss ? row.bossDropId : row.monsterDropId, false).items;
}

/** One relic, or none. The rows repeat as the drop level grows, each round one quality higher. */
function drawRelic(level: number, bCore: boolean): ItemAmount[] {
  const rows = Object.values(db.get_secret_realm_relic_drop_db());
  // Levels count from 1, so level 1 reads the first row; with 10 rows, level 11 reads it again. A
  // row that is not found offers no weights.
  const drawn = pickWeighted(rows.at((level - 1) % rows.length)?.qualityWeights ?? [], ([, weight]) => weight);
  if (!drawn) return [];

  const quality = Math.min(drawn[0] + Math.floor(level / rows.length), mgrRelic.getMaxRelicQuality());
  // The comparison with bCore works both ways: true admits cores alone, false admits everything
  // but cores.
  const candidates = Object.entries(db.get_relic_db()).filter(
    ([, relic]) => relic.quality === quality && (relic.type === RELIC_TYPE.CORE) === bCore,
  );
  const picked = Tools.randomArr(candidates);
  return picked ? [{ itemId: picked[0], amount: 1 }] : [];
}
