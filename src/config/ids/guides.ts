/** The tutorial's guides. The save record keeps these numbers. */
export const GUIDE_ID = {
  FIRST_VICTORY: 225,
  LEVEL_UP: 410,
  EQUIPMENT: 240,
  /** Teaches the first tap on a mark. The whole battle stands still for it. */
  MARKS: 140,
  RUNE_STONES: 250,
  /** Pays for the first doubling of what a realm drops. */
  DOUBLE_LOOT: 260,
  SECOND_STONE: 270,
  ATTACK_COMBO: 220,
  CORE_RELIC: 280,
  BREAK_DOWN: 120,
  CLOTHES: 170,
  RELICS: 290,
  DEFENCE_COMBO: 210,
  GEMSTONES: 300,
  PETS: 320,
  WINGS: 310,
};

/** These teach the end of a lesson to those who closed the page in its middle. Nobody else meets them. */
export const GUIDE_END_ID = {
  FIRST_REALM: 251,
  STRENGTHEN: 121,
  SET_GEMSTONE: 301,
  PET_FOLLOWS: 321,
};
