/*
 * Three sets of five skills, each skill a pair of kind and marks.
 */
import type { PvpSkillPoolRow } from '@/config/tables/contests';
import type { Rows } from '@/config/tables/list';
import { byId } from './rules/rows';

const attack = (marks: number): [number, number] => [0, marks];
const defend = (marks: number): [number, number] => [1, marks];
const recover = (marks: number): [number, number] => [2, marks];

/**
 * The marks add up to 8, 9 and 10, so each set has one more than the set before.
 */
export default byId<PvpSkillPoolRow>([
  { id: 1, skills: [attack(1), attack(2), attack(3), defend(1), recover(1)] },
  { id: 2, skills: [attack(1), attack(2), defend(2), recover(2), attack(2)] },
  { id: 3, skills: [attack(3), attack(1), defend(3), recover(1), attack(2)] },
]) satisfies Rows<'pvp_skill_pool'>;
