/** The highest levels that play can reach. A snapshot above one of them was tampered with. */
export const GROWTH_LIMIT = {
  roleLevel: 3000,
  equipmentLevel: 3010,
  slotLevel: 100,
  treasureLevel: 100,
  relicLevel: 100,
  wingLevel: 90,
} as const;

export const TREASURE_SLOT_ID = { SLOT1: 1, SLOT2: 2, SLOT3: 3 } as const;

/** How long the largest save may travel on a slow line. Neither side hangs up before. */
export const SAVE_TRANSFER_MS = 15_000;
