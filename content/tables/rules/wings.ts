/**
 * Holds the wing rigs in order of rising fromGrade, which the search for the last wing a grade has
 * reached depends on.
 */
export const WING_UNLOCK_STAGE = 20;
export const LEVELS_IN_GRADE = 10;

/** Each id is the name of a rig. */
export const WINGS = [
  { id: 'wings-leaf', name: '芭蕉叶', fromGrade: 1 },
  { id: 'wings-kite', name: '沙燕', fromGrade: 2 },
  { id: 'wings-feather', name: '白羽', fromGrade: 3 },
  { id: 'wings-frost', name: '霜翎', fromGrade: 5 },
  { id: 'wings-butterfly', name: '月下蝶', fromGrade: 7 },
  { id: 'wings-phoenix', name: '朝凤', fromGrade: 9 },
];
