/*
 * Lists every trait a relic can carry. Bolts come one per quality, the other traits one per
 * strength, with ids such as bolt_3. trait fills a row that does nothing, and each group then adds
 * either a skill or an attribute.
 */
import type { Rows } from '@/config/tables/list';
import type { RelicCharactRow } from '@/config/tables/stones';
import { bonusText } from './rules/attributes';
import { QUALITIES } from './rules/quality';
import { ATTRIBUTE_TRAITS, boltText, SKILL_TRAITS, TRAIT_STRENGTHS } from './rules/relics';
import { attributeLists, byId } from './rules/rows';

/**
 * The blanks must be spread before the real values, or they would wipe them out.
 */
function trait(id: string, name: string, icon: string, desc: string): RelicCharactRow {
  return {
    id,
    name,
    icon: `art/skills/skill-${icon}`,
    desc,
    skillId: '',
    skillLv: 0,
    canStackingSkillParamIdxes: [],
    ...attributeLists([]),
  };
}

const named = (name: string, strength: number) => (strength === 1 ? name : `强${name}`);

/**
 * Skill traits read their numbers from params at strength - 1, while attribute traits multiply:
 * strength 2 gives twice the value, in the text as well as in the effect.
 */
export default byId([
  ...QUALITIES.map(quality => ({
    ...trait(`bolt_${quality}`, '落雷', 'power-lightning', boltText(quality)),
    skillId: 'bolt',
    skillLv: quality,
  })),
  ...SKILL_TRAITS.flatMap(({ id, name, icon, params, stacks, describe }) =>
    TRAIT_STRENGTHS.map(strength => ({
      ...trait(`${id}_${strength}`, named(name, strength), icon, describe(params[strength - 1])),
      skillId: id,
      skillLv: strength,
      canStackingSkillParamIdxes: [stacks],
    })),
  ),
  ...ATTRIBUTE_TRAITS.flatMap(({ id, name, icon, attribute, value }) =>
    TRAIT_STRENGTHS.map(strength => ({
      ...trait(`${id}_${strength}`, named(name, strength), icon, bonusText(attribute, value * strength)),
      ...attributeLists([[attribute, value * strength]]),
    })),
  ),
]) satisfies Rows<'relic_charact_db'>;
