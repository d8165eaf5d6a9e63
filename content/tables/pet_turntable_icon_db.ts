/*
 * Looks up the picture of each wheel prize, keyed from 0 by its place.
 */
import type { Rows } from '@/config/tables/list';
import { itemLook } from './rules/lookup';
import { WHEEL_PRIZES } from './rules/pets';

export default {
  petTurntable: Object.fromEntries(WHEEL_PRIZES.map(({ id }, dropIndex) => [dropIndex, itemLook(id)])),
} satisfies Rows<'pet_turntable_icon_db'>;
