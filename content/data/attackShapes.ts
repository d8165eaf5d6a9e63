import { COLLIDER_TYPE } from '@/config/Const';

const polygon = (...corners: [x: number, y: number][]) => ({
  type: COLLIDER_TYPE.POLYGON,
  points: corners.map(([x, y]) => ({ x, y })),
});

/** Shapes lie in the attacker's frame: x points the way he faces. */
export default {
  'cfg/AttackShape': {
    Role_SKILL_1: polygon([-125, -125], [-125, 125], [125, 125], [125, -125]),
    PET_SKILL_BAO_LIE_HUO_YAN: polygon([-15, -91.8], [-16.2, 161.9], [415.7, 157.6], [417.1, -91.7]),
  },
};
