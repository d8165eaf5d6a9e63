import { tabulate } from './rows';

/** The lists of numbers that are empty in every row. Other empty lists count as lists of texts. */
const EMPTY_NUMBER_LISTS = ['layout', 'nodeAreaOffset'];

const isText = (value: unknown) => typeof value === 'string';
const isNumber = (value: unknown) => typeof value === 'number';
const isPair = (value: unknown) => Array.isArray(value) && value.length === 2 && isText(value[0]) && isNumber(value[1]);

function typeCode(field: string, values: unknown[]): string {
  if (values.every(isText)) return 'S';
  if (values.every(isNumber)) return 'I';
  if (!values.some(Array.isArray)) return 'B';

  const elements = values.flat();
  if (elements.length === 0 && EMPTY_NUMBER_LISTS.includes(field)) return 'IA';
  if (elements.every(isText)) return 'SA';
  if (elements.every(isNumber)) return 'IA';
  return elements.every(isPair) ? 'SIA' : 'A';
}

/** The type code of each field, read from the rows themselves. */
export function fieldTypes(rows: object[]): Record<string, string> {
  const columns: Record<string, unknown[]> = {};
  for (const [field, value] of rows.flatMap(row => Object.entries(row))) {
    columns[field] ??= [];
    columns[field].push(value);
  }
  return tabulate(Object.keys(columns), field => typeCode(field, columns[field]));
}
