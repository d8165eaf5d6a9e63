import { CONTENT_POSITIONS } from './ItemBoxes';

type ExpectedTable = [name: string, rule: string, fieldTypes: Record<string, string>];

/** Fields listed by their type code, as a map from each field to its code. */
function typed(fieldsByCode: Record<string, string[]>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(fieldsByCode).flatMap(([code, fields]) => fields.map(field => [field, code])),
  );
}

const numbered = (...stems: string[]) =>
  stems.flatMap(stem => CONTENT_POSITIONS.map(position => `${stem}_${position}`));

/** What the item manager's self-check expects of the tables that it reads. */
export const expectedTables = (): ExpectedTable[] => [
  ['item_db', 'm', typed({ S: ['id', 'name', 'category'], I: ['defaultAmount'] })],
  [
    'item_recover_db',
    'ma',
    typed({
      S: ['itemId', 'name', 'condition'],
      I: ['index', 'maxAmount', 'mode', 'recoverTime', 'recoverOperation', 'recoverAmount'],
    }),
  ],
  [
    'origin_item_box_db',
    'ma',
    typed({
      S: ['id', 'name', ...numbered('itemId', 'boxId')],
      I: ['index', 'ratioType', 'triggerRatio', ...numbered('ratio', 'minAmount', 'maxAmount')],
    }),
  ],
  [
    'item_exchange_db',
    'm',
    typed({
      S: ['id', 'name', 'category', 'condition'],
      I: ['maxExchangeCount'],
      SA: ['rewardBoxIds'],
      SIA: ['costs', 'rewards'],
    }),
  ],
];
