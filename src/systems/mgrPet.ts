import { ITEM_CATEGORY, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { type ItemAmount, isPetData, type PetData, type PetParam } from '@/config/ItemData';
import type { PetSkillRow } from '@/config/tables/pets';
import { CTools } from '@/foundation/CTools';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import type { Attributes, BatchData, EntryData } from '@/systems/data/BatchData';
import { addLines, heroSideData, skillEntry } from '@/systems/rules/attributes';
import { canPay, type Price, pay } from '@/systems/rules/costs';
import { snapToWhole, sumOf } from '@/systems/rules/numbers';
import { giveUnit, unitsOf } from '@/systems/rules/units';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrItems } from './mgrItems';

/** A reset gives back this share of what the levels cost, and all that the stars cost. */
const LEVEL_REFUND = 0.8;
const UNREACHABLE_STAR = 10_000;

export interface LearnResult {
  /** BIG_SUCCESS when chance picked the slot among several. */
  code: ERROR_CODE;
  /** The slot of the new skill. */
  randomIdx: number;
}

/** Pets: their levels, stars and skills, which live in their bag entries, and the one that follows the hero. */
export class mgrPet extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPet';

  private static followPetId: string | null = null;

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items => {
      mgrItems.addItemRows(items, db.get_pet_db(), { category: ITEM_CATEGORY.PET, bHaveUUID: true });
      mgrItems.addItemRows(items, db.get_pet_egg_db(), { category: ITEM_CATEGORY.PET_EGG });
      mgrItems.addItemRows(items, db.get_pet_skill_book_db(), { category: ITEM_CATEGORY.PET_SKILL_BOOK });
    });
    mgrItems.registerUnits(ITEM_CATEGORY.PET, { isUnit: isPetData, add: petId => takeIn(petId) });
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    mgrItems.healUnits(ITEM_CATEGORY.PET);
  }

  static override loadRecord(): void {
    this.followPetId = this.readRecord({ followPetId: '' }).followPetId || null;
  }

  static override saveRecord(): void {
    this.writeRecord({ followPetId: this.followPetId });
  }

  static isItemPet(itemId: string): boolean {
    return db.get_from_pet_db(itemId, true) !== undefined;
  }

  /** Each pet is owned once; a second copy turns into materials. */
  static addPet(petId: string): PetParam | undefined {
    const received = takeIn(petId);
    if (received) mgrTip.addGotItemTip(received.itemId, received.amount);
    return received?.param;
  }

  static getAllPets(): PetData[] {
    return unitsOf(Object.values(db.get_pet_db()), isPetData);
  }

  static getFollowPet(): PetData | undefined {
    return this.followPetId ? findPet(this.followPetId) : undefined;
  }

  static setFollowPet(petId: string): boolean {
    if (!findPet(petId)) return false;
    this.followPetId = petId;
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_FOLLOW_PET);
    return true;
  }

  static getPetMaxLevel(petId: string): number {
    return levelRowsOf(petId).length;
  }

  static getPetMaxStar(petId: string): number {
    return starRowsOf(petId).length;
  }

  /** How many skill slots a pet's star opens. */
  static getSkillSlotCount({ itemId, param }: PetData): number {
    return db.get_from_pet_star_db(itemId, param.starlv)?.skillSlotNum ?? 0;
  }

  /** The lowest star at which a pet has that many skill slots. */
  static getSlotNeedStar(petId: string, slotCount: number): number {
    const rows = starRowsOf(petId).filter(row => row.skillSlotNum === slotCount);
    return Math.min(UNREACHABLE_STAR, ...rows.map(row => row.star));
  }

  static upgradePet(pet: PetData): ERROR_CODE {
    return this.raise(pet, 'level', level => db.get_from_pet_level_db(pet.itemId, level, true));
  }

  static upStarPet(pet: PetData): ERROR_CODE {
    return this.raise(pet, 'starlv', star => db.get_from_pet_star_db(pet.itemId, star, true));
  }

  /**
   * Spends a book on a skill of a type that the pet lacks. It goes into a free slot, or else replaces the skill of a
   * slot that isn't locked. Answers nothing, and costs nothing, when no skill can be learnt.
   */
  static tryLearnSkill(pet: PetData, bookId: string, lockedSlots: readonly number[]): LearnResult | undefined {
    const costs = learningCosts(bookId, lockedSlots.length);
    if (!costs || !canPay(costs)) return undefined;
    const skill = CTools.randomOne(teachableSkills(pet, bookId));
    const slots = slotsOpenToLearning(pet, lockedSlots);
    const slot = CTools.randomOne(slots);
    if (!skill || slot === null) return undefined;

    pet.param.skillIds[slot] = skill.id;
    pay(costs);
    return { code: slots.length > 1 ? ERROR_CODE.BIG_SUCCESS : ERROR_CODE.SUCCESS, randomIdx: slot };
  }

  static getResetPetResults({ itemId, param }: PetData): ItemAmount[] {
    if (param.level <= 1) return [];
    const refunds: Record<string, number> = {};
    const refund = (row: { cost: Price } | undefined, share: number) => {
      if (row) refunds[row.cost[0]] = (refunds[row.cost[0]] ?? 0) + row.cost[1] * share;
    };
    for (let level = 1; level < param.level; level++) refund(db.get_from_pet_level_db(itemId, level), LEVEL_REFUND);
    // The stars' material is listed even when none was spent.
    refund(db.get_from_pet_star_db(itemId, 1), 0);
    for (let star = 1; star < param.starlv; star++) refund(db.get_from_pet_star_db(itemId, star), 1);
    return Object.entries(refunds).map(([id, sum]) => ({ itemId: id, amount: Math.floor(snapToWhole(sum)) }));
  }

  /** Takes a pet back to its first level and star. Its skills stay. */
  static resetPet({ itemId: petId }: PetData): boolean {
    // The record may have been replaced while the ad for it ran, and the caller's pet with it.
    const pet = findPet(petId);
    if (!pet) return false;
    for (const { itemId, amount } of this.getResetPetResults(pet)) mgrItems.addItemAmount(itemId, amount);
    pet.param.level = 1;
    pet.param.starlv = 1;
    this.saveRecord();
    return true;
  }

  static getTrueEffSkillId(pet: PetData): string[] {
    return effectiveSkills(pet).map(skill => skill.id);
  }

  /** A pet's bonus to the hero. */
  static getAttributes(pet: PetData | null | undefined): Attributes {
    const bonus: Attributes = {};
    if (!pet) return bonus;
    const { level, starlv } = pet.param;
    addLines(bonus, db.get_from_pet_level_db(pet.itemId, level));

    const star = db.get_from_pet_star_db(pet.itemId, starlv);
    star?.attributeNames.forEach((name, index) => {
      bonus[name] = (bonus[name] ?? 0) * (1 + star.attributeValues[index]);
    });

    const extra = sumOf(
      effectiveSkills(pet),
      skill => skill.extraAttributeRatio + skill.extraAttributeRatioWithLevel * level,
    );
    if (extra > 0) for (const name in bonus) bonus[name] *= 1 + extra;
    return bonus;
  }

  /** A pet as a fighter. It strikes with the hero's attack and has only what its skills give besides. */
  static getBatchData(heroAttack: number, pet: PetData): BatchData {
    const attributes: Attributes = {};
    for (const row of Object.values(db.get_role_attribute_db())) attributes[row.attributeId] = 0;
    attributes.ATTACK = heroAttack;
    for (const skill of effectiveSkills(pet)) addLines(attributes, skill);
    return { baseData: heroSideData(attributes), entries: this.getPetEntries(pet) };
  }

  static getPetEntries(pet: PetData): EntryData[] {
    const own = { skillId: db.get_from_pet_db(pet.itemId)?.skillId, skillLv: 1 };
    return [own, ...effectiveSkills(pet)].flatMap(
      ({ skillId, skillLv }) => (skillId && skillEntry(skillId, skillLv)) || [],
    );
  }

  private static raise(
    { param }: PetData,
    field: 'level' | 'starlv',
    rowAt: (step: number) => { cost: Price } | undefined,
  ): ERROR_CODE {
    const row = rowAt(param[field]);
    if (!row || !rowAt(param[field] + 1)) return ERROR_CODE.HAVE_NO_NEXT_LEVEL;
    if (!canPay([row.cost])) return ERROR_CODE.AMOUNT_NOT_ENOUGH;

    param[field] += 1;
    pay([row.cost]);
    this.saveRecord();
    return ERROR_CODE.SUCCESS;
  }
}

function findPet(petId: string): PetData | undefined {
  return mgrItems.getItemsByItemId(petId).find(isPetData);
}

function levelRowsOf(petId: string) {
  return Object.values(db.getMap_from_pet_level_db(petId) ?? {});
}

function starRowsOf(petId: string) {
  return Object.values(db.getMap_from_pet_star_db(petId) ?? {});
}

function learntSkills(pet: PetData): PetSkillRow[] {
  return pet.param.skillIds.flatMap(skillId => db.get_from_pet_skill_db(skillId) ?? []);
}

/** Skills of one type don't add up: only the best of them counts. */
function effectiveSkills(pet: PetData): PetSkillRow[] {
  const best: Record<string, PetSkillRow> = {};
  for (const skill of learntSkills(pet)) {
    if (!best[skill.type] || skill.quality > best[skill.type].quality) best[skill.type] = skill;
  }
  return Object.values(best);
}

/** The book and the price of the locks; nothing when that many can't be locked. */
function learningCosts(bookId: string, lockCount: number): Price[] | undefined {
  const book: Price = [bookId, 1];
  if (lockCount === 0) return [book];
  const locks = db.get_from_pet_skill_lock_price_db(lockCount);
  return locks && [[ITEM_ID.COIN, locks.price], book];
}

function teachableSkills(pet: PetData, bookId: string): PetSkillRow[] {
  const quality = db.get_from_pet_skill_book_db(bookId)?.skillQuality;
  const knownTypes = learntSkills(pet).map(skill => skill.type);
  const skills = Object.values(db.get_pet_skill_db());
  return skills.filter(skill => skill.quality === quality && !knownTypes.includes(skill.type));
}

function slotsOpenToLearning(pet: PetData, lockedSlots: readonly number[]): number[] {
  const slotCount = mgrPet.getSkillSlotCount(pet);
  const filled = pet.param.skillIds.length;
  if (filled < slotCount) return [filled];
  return Array.from({ length: slotCount }, (_, slot) => slot).filter(slot => !lockedSlots.includes(slot));
}

/** Puts a new pet into the bag, or the materials of a second copy. */
function takeIn(petId: string): (ItemAmount & { param?: PetParam }) | undefined {
  const row = db.get_from_pet_db(petId);
  if (!row) return undefined;
  if (mgrItems.getItemAmount(petId) > 0) {
    const [itemId, amount] = row.repeatTransformItem;
    mgrItems.addItemAmount(itemId, amount);
    return { itemId, amount };
  }
  const param = { uuid: mgrItems.newUUId(), level: 1, starlv: 1, skillIds: [] };
  giveUnit(petId, param);
  return { itemId: petId, amount: 1, param };
}
