import type { EquipmentData, GemstoneData, PetData, RelicData, TreasureData, Worn } from '@/config/ItemData';
import type { Attributes } from './BatchData';

export interface RoleData {
  /** The points chosen at level-ups. */
  attributes: Attributes;
}

/** A player's growth as other players' devices get it: the field names are a wire format. */
export interface BatchUserData {
  level: number;
  roleData: RoleData;
  wearedEquipments: Worn<EquipmentData>;
  equipmentSlotLevels: Partial<Record<string, number>>;
  wearedTreasures: Worn<TreasureData>;
  wearedRelics: Worn<RelicData>;
  power: number;
  clothingIds: string[];
  haveFashionIds: string[];
  wearedGemstones: Worn<GemstoneData>;
  /** Empty while the player has no wing. */
  wingId: string;
  wingLevel: number;
  petData: PetData | null;
}

/** One entry of a ranking. Its snapshot has been checked for shape and is complete. */
export interface RankUserItem {
  /** Null for a guard made on this device. */
  uid: string | null;
  base64Name: string;
  score: string;
  rank: string;
  batchUserData: BatchUserData;
  /** Set where the snapshot arrived malformed and a blank one stands in: the first field that was wrong. */
  damagedField?: string;
}
