import * as v from 'valibot';

const MAX_LENGTH = 16_000;

const upTo = (most: number) => v.pipe(v.number(), v.finite(), v.minValue(0), v.maxValue(most));
/** Points and fight power grow by a share with each level, to some 1e37. */
const anyAmount = upTo(1e60);
const ids = v.optional(v.array(v.string()));

const worn = (mostLevel: number) =>
  v.optional(
    v.record(
      v.string(),
      v.nullable(
        v.looseObject({ itemId: v.string(), param: v.nullish(v.looseObject({ level: v.optional(upTo(mostLevel)) })) }),
      ),
    ),
  );

/** A player's growth, within what the game can reach. Whether its ids exist is for the game to tell. */
export const Snapshot = v.pipe(
  v.object({
    level: upTo(3000),
    power: anyAmount,
    roleData: v.optional(v.looseObject({ attributes: v.optional(v.record(v.string(), anyAmount)) })),
    wearedEquipments: worn(3010),
    equipmentSlotLevels: v.optional(v.record(v.string(), upTo(100))),
    wearedTreasures: worn(100),
    wearedRelics: worn(100),
    wearedGemstones: worn(100),
    clothingIds: ids,
    haveFashionIds: ids,
    wingId: v.optional(v.string()),
    wingLevel: v.optional(upTo(90)),
    petData: v.nullish(v.looseObject({})),
  }),
  v.check(snapshot => JSON.stringify(snapshot).length <= MAX_LENGTH, 'The snapshot is too large'),
);
