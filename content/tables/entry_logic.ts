import { ENTRY_ID } from '@/config/ids/rows';
import type { Rows } from '@/config/tables/list';
import { pascalCase, tabulate } from './rules/rows';

/** The classes whose names don't follow from the id. An empty name stands for an entry that no fighter can carry. */
const SCRIPTS: Partial<Record<ENTRY_ID, string>> = {
  BUFF_HPSTEAL: 'BuffHpSteal',
  SKILL_ATTACK_SOUL_1: 'SkillAttack1',
  SKILL_ATTACK_SOUL_2: 'SkillAttack2',
  SKILL_ATTACK_SOUL_3: 'SkillAttack3',
  SKILL_BAO_FENG_XUE: 'SkillPetBaoFengXue',
  SKILL_BAO_LIE_HUO_YAN: 'SkillPetBaoLieHuoYan',
  SKILL_HUAN_YING_JIAN_WU: 'SkillPetHuanYingJianWu',
  SKILL_SHAN_LEI_ZI_GUANG: 'SkillPetShanLeiZiGuang',
  SKILL_GL_ENDURANCE: '',
  SKILL_HEAVY_BLOW: '',
};

export default tabulate(Object.values(ENTRY_ID), id => {
  const script = SCRIPTS[id] ?? pascalCase(id);
  return {
    id,
    category: script ? 'RUNTIME' : 'OTHER',
    runtimeCategory: id.startsWith('SKILL_') ? 'SKILL' : 'BUFF',
    script,
  };
}) satisfies Rows<'entry_logic'>;
