import { HURT_TYPE } from '@/config/Const';
import { text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

/** The highest slot shows a number this much larger than it is laid out. */
const SLOT_SCALE = 1.3;

const look = (size: number, fill: string, strokeColor: string) => ({
  fontSize: Math.round(size / SLOT_SCALE),
  color: fill,
  strokeColor,
});

const critical = look(54, '#FFE05A', '#7A1F2E');
const healing = look(30, '#9CF07A', '#1E4F3C');
const guarded = look(30, '#E8F2FF', '#3A4260');
const skill = look(40, '#FFFFFF', color.ink);

export default widget({ size: [0, 0], controllers: { type: ['NONE', ...Object.values(HURT_TYPE)] } }, [
  text('CC_labelValue', '0', {
    ...outlined(30),
    ...look(34, '#FFFFFF', color.ink),
    centerX: 0,
    centerY: 0,
    pages: {
      type: {
        // Only monsters strike this way: the player must tell his wounds from theirs.
        NORML: look(32, '#FF9A8C', '#6E1430'),
        NORMAL_SKILL: skill,
        FINAL_SKILL: skill,
        CRITICAL: critical,
        KNIFE: critical,
        DEATHBLOW: critical,
        HP_RESUME: healing,
        HP_STEAL: look(24, healing.color, healing.strokeColor),
        POISON: look(30, '#C58CFF', '#43207A'),
        BURN: look(30, '#FF9A3C', '#7A2F12'),
        BREAK_ICE: look(30, '#9FE8FF', '#1B3A80'),
        SHIELD: guarded,
        THRON: guarded,
        PARRY: guarded,
        MISS: guarded,
        INVINCIBLE: guarded,
      },
    },
  }),
]);
