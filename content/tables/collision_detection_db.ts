import type { Rows } from '@/config/tables/list';

const SHAPE = 'Role_SKILL_1';

export default {
  // The hedgehog's sword dance: four quick cuts and a heavy one.
  skill_huan_ying_jian_wu: {
    detectionProgress: [
      [0.26, SHAPE, 0.4],
      [0.09, SHAPE, 0.4],
      [0.08, SHAPE, 0.4],
      [0.09, SHAPE, 0.4],
      [0.17, SHAPE, 0.8],
    ],
    detectionGroup: 'ENEMY',
    triggerMessage: 'SWORD_DANCE_HIT',
    messageParam: '',
  },
} satisfies Rows<'collision_detection_db'>;
