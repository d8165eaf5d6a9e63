/** What one unit of an item carries beyond its id. Each kind of unit has its own share of these fields. */
export interface ItemParam {
  uuid?: number;
  level?: number;
  attrNum?: number;
  charactId?: string | null;
  starlv?: number;
  skillIds?: string[];
}

export interface ItemAmount {
  itemId: string;
  amount: number;
}

/** One entry of the bag. Plain goods have no `param`; a debt has a negative amount and the `param` null. */
export interface ItemData extends ItemAmount {
  param?: ItemParam | null;
}

declare module '@/foundation/MsgHandler' {
  interface Messages {
    MSG_CHANGE_EQUIPMENT_SUC: ItemData | undefined;
  }
}

/** An entry that stands for one thing with data of its own. */
export interface Unit<Param extends ItemParam> extends ItemAmount {
  param: Param;
}

export interface GemstoneParam {
  uuid: number;
}

export interface TreasureParam {
  level: number;
}

export interface EquipmentParam {
  uuid: number;
  level: number;
}

export interface RelicParam extends EquipmentParam {
  /** How many attribute lines of its level are active. */
  attrNum: number;
  charactId: string | null;
}

export interface PetParam extends EquipmentParam {
  starlv: number;
  /** One learnt skill for each filled slot, in slot order. */
  skillIds: string[];
}

export type GemstoneData = Unit<GemstoneParam>;
export type TreasureData = Unit<TreasureParam>;
export type EquipmentData = Unit<EquipmentParam>;
export type RelicData = Unit<RelicParam>;
export type PetData = Unit<PetParam>;

/** Worn units by part or slot id; an empty place has no key. */
export type Worn<Data extends ItemData> = Partial<Record<string, Data>>;

// These guards look at the shape only. Which kind an id belongs to is for its manager to say.

export function isGemstoneData(item: ItemData): item is GemstoneData {
  return item.param?.uuid !== undefined;
}

export function isTreasureData(item: ItemData): item is TreasureData {
  return item.param?.level !== undefined;
}

export function isEquipmentData(item: ItemData): item is EquipmentData {
  return item.param?.uuid !== undefined && item.param.level !== undefined;
}

export function isRelicData(item: ItemData): item is RelicData {
  return item.param?.attrNum !== undefined && isEquipmentData(item);
}

export function isPetData(item: ItemData): item is PetData {
  return item.param?.starlv !== undefined && item.param.skillIds !== undefined && isEquipmentData(item);
}
