/*
 * Describes the three cards that teach a pet a random skill of one grade.
 */
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';
import { LESSON_GRADES } from './rules/pets';
import { forEachId } from './rules/rows';

const CARDS = [
  { id: ITEM.PET_SKILL_BOOK1, quality: 2, access: ['宠物转盘'] },
  { id: ITEM.PET_SKILL_BOOK2, quality: 4, access: ['宠物转盘'] },
  { id: ITEM.PET_SKILL_BOOK3, quality: 5, access: ['宠物转盘', '擂台商铺'] },
];

/**
 * Position picks the grade, so CARDS must follow LESSON_GRADES. skillQuality counts 1 to 3, apart
 * from the card's own quality of 2, 4 or 5.
 */
export default forEachId(CARDS, (card, index) => {
  const grade = LESSON_GRADES[index];
  return {
    ...card,
    name: `${grade}技能卡`,
    icon: `art/items/item-pet-card-${index + 1}`,
    desc: `让宠物随机学会一个${grade}技能。`,
    desc2: `学会一个${grade}技能`,
    skillQuality: index + 1,
  };
}) satisfies Rows<'pet_skill_book_db'>;
